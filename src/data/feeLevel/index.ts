export { nextLevelQuery } from './nextLevel';
export { type FeeLevel, useFeeLevel, useSpotFeeRate } from './useFeeLevel';
export { vipNumberOf } from './vipNumber';
