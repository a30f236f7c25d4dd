export { type CoinPurpose, chooseCoin } from './chooseCoin';
