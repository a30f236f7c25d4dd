export { type CardType, cardTermReaders, isPersonalCardType } from './CardType';
export {
  CARD_API,
  cardTypesQuery,
  fetchUserCards,
  userCardsQuery,
  useUserCards,
} from './queries';
export { isCardActionAvailable, isPersonalCard, type UserCard } from './UserCard';
