export { choosingDefaultAddress, DEFAULT_ADDRESS } from './changeDefaultAddress';
export {
  fetchDefaultAddress,
  keepDefaultAddress,
  useDefaultAddress,
} from './defaultAddress';
export { type DepositAddress, depositAddressQuery, depositShareText } from './depositAddress';
export { lastDepositCoin } from './lastCoin';
export { type ReceivingCode, receivingCodeQuery } from './receivingCode';
