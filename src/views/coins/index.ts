export { CoinField } from './CoinField';
export { type CoinPurpose, chooseCoin } from './chooseCoin';
