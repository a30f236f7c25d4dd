export type { FeeLevel } from './FeeLevel';
export { useFeeLevel, useSpotFeeRate } from './useFeeLevel';
