export { VipTag } from './VipTag';
