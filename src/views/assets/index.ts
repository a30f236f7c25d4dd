export { AmountsEye } from './AmountsEye';
export { type AccountPages, accountPages, provideAccountPages } from './accountPages';
export { ValuationAmount } from './ValuationAmount';
