export { type FeeLevel, useFeeLevel, useSpotFeeRate } from './useFeeLevel';
