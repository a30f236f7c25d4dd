export { openPayments, PAYMENT_CHANNELS, paymentsPage } from './openPayments';
export { isUnderWay, type Payment, paymentId, paymentStatus, readPayment } from './Payment';
export {
  fetchPayments,
  type PaymentChannel,
  type PaymentRequest,
  type PaymentWay,
  paymentList,
  paymentLists,
  usualPaymentFilter,
} from './paymentList';
