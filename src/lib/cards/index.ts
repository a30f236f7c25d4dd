export {
  CARD_DECIMALS,
  type CardCosts,
  type CardLimits,
  cardCosts,
  checkCardCosts,
  maxTopUp,
} from './cardCosts';
export { type CardCharge, cardBalance, deductedFromCard } from './cardPayments';
export {
  CARD_STATE,
  type CardAction,
  type CardState,
  canApplyForCard,
  isCardActionAllowed,
} from './cardState';
export { latestAllowedBirthday } from './holderAge';
export { HOLDER_FIELDS, type HolderField, isLongEnough } from './holderFields';
export { HOLDER_STATUS, type HolderStatus, isHolderLocked, isInReview } from './holderStatus';
export {
  TOP_UP_FILTER,
  TOP_UP_FILTER_STATES,
  TOP_UP_STATE,
  TOP_UP_TYPE,
  type TopUpFilter,
  type TopUpState,
} from './topUpState';
