/**
 * Bank cards that are saved at the start, by customer. Every card works. With the security code 000, the bank refuses
 * the payment before its own page opens.
 */
export const savedCards: Record<string, { cardNumber: string; token: string }[]> = {
  '1001': [
    { cardNumber: '512345xxxxxx0008', token: '9000000000000008' },
    { cardNumber: '411111xxxxxx1111', token: '9000000000001111' },
  ],
};
export const REFUSED_SECURITY_CODE = '000';

/** The code that the customer gets by SMS to pay with the store card. */
export const STORE_CARD_CODE = '123456';

export const paymentPlans = [
  { numberOfPayments: 3, minimumOrderAmount: 900, paymentPlanProductId: 'MSI03' },
  { numberOfPayments: 6, minimumOrderAmount: 1800, paymentPlanProductId: 'MSI06' },
  { numberOfPayments: 12, minimumOrderAmount: 3600, paymentPlanProductId: 'MSI12' },
];
