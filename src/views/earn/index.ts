export { EarnRecordRow } from './EarnRecordRow';
export { earnAmount, PRODUCT_TYPES } from './earnTexts';
export { earnDetails, earnTransaction } from './earnTransaction';
