export { type CoinLaunch, listedOf, readLaunches } from './CoinLaunch';
export { useAfterLaunch, useHasOpened } from './useLaunches';
