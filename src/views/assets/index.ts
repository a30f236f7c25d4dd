export { AmountsEye } from './AmountsEye';
export { type AccountPages, accountPages, provideAccountPages } from './accountPages';
export { SplitAmount } from './SplitAmount';
export { ValuationAmount } from './ValuationAmount';
