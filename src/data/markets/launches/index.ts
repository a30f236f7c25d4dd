export { type PromotedCoin, readPromotedCoins, symbolRefOf } from './PromotedCoin';
export { useAfterLaunch, useHasOpened } from './useLaunches';
