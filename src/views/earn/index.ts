export { EarnRecordRow } from './EarnRecordRow';
export { earnAmount, PRODUCT_TYPES } from './earnTexts';
