export { earnAmount, PRODUCT_TYPES } from './earnTexts';
export { earnDetails, earnTransaction } from './earnTransaction';
