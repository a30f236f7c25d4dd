export { VipMedal } from './VipMedal';
export { VipTag } from './VipTag';
