export {
  fetchDefaultAddress,
  saveDefaultAddress,
  useDefaultAddress,
} from './defaultAddress';
export { type DepositAddress, depositAddressQuery, depositShareText } from './depositAddress';
export { type ReceivingCode, receivingCodeQuery } from './receivingCode';
