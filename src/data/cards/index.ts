export { type CardType, cardTerms, isPersonal } from './CardType';
export {
  CARD_API,
  cardTypesQuery,
  fetchUserCards,
  userCardsQuery,
  useUserCards,
} from './queries';
export { canDo, isPersonalCard, type UserCard } from './UserCard';
