export { EarnRecordRow } from './EarnRecordRow';
export { formatEarnAmount, PRODUCT_TYPE_LABELS } from './earnTexts';
