export { openPaymentsPage, PAYMENT_CHANNELS, paymentsPageArguments } from './openPaymentsPage';
export {
  isUnfinishedPayment,
  type Payment,
  paymentId,
  paymentStatus,
  readPayment,
} from './Payment';
export {
  defaultPaymentFilter,
  fetchPayments,
  type PaymentChannel,
  type PaymentListRequest,
  paymentQueryFilters,
  paymentsQuery,
} from './paymentsQuery';
