export { AmountsEye } from './AmountsEye';
export { ValuationAmount } from './ValuationAmount';
