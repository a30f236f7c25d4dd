export {
  fetchDefaultAddress,
  storeDefaultAddress,
  useDefaultAddress,
} from './defaultAddress';
export { type DepositAddress, depositAddressQuery, depositShareText } from './depositAddress';
export { lastDepositCoin } from './lastDepositCoin';
export { type ReceivingQrCode, receivingQrCodeQuery } from './receivingQrCode';
export { DEFAULT_ADDRESS_KEY, setDefaultAddressAction } from './setDefaultAddressAction';
