#pragma once

#include "services/payments/order_ext_data.h"

namespace Main {

// A window that sells something redraws when it hears how the payment went. The goods come without it.
class IPayListener {
public:
	virtual void OnPaySuccess(const OrderExtData &good) = 0; // granted and saved by now
	virtual void OnPayFailure(int /* error code */, const std::string & /* error */) {}
	virtual void OnPayPending(const std::string & /* description */) {}

protected:
	~IPayListener() = default;
};

}
