export { AddressText } from './AddressText';
