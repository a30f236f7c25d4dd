export {
  CARD_DECIMALS,
  type CardCosts,
  type CardLimits,
  cardCosts,
  checkCardCosts,
  mostToTopUp,
} from './cardCosts';
export { type CardCharge, cardBalance, takenFromCard } from './cardPayments';
export {
  allowsCard,
  CARD_STATE,
  type CardAction,
  type CardState,
  mayApplyForAnother,
} from './cardState';
export { latestBirthday } from './holderAge';
export { HOLDER_FIELDS, type HolderField, isLongEnough } from './holderFields';
export { HOLDER_STATUS, type HolderStatus, isHolderLocked, isInReview } from './holderStatus';
export {
  TOP_UP_FILTER,
  TOP_UP_FILTERS,
  TOP_UP_STATE,
  TOP_UP_TYPE,
  type TopUpFilter,
  type TopUpState,
} from './topUpState';
