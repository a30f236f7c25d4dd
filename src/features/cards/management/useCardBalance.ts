import { HIDDEN_AMOUNT, useAmountsHidden } from '@/data/assets/display';
import type { UserCard } from '@/data/cards';
import { formatDecimal } from '@/lib/numbers';
import { dictionary, flag } from '@/lib/read';
import { storedSetting, useStoredSetting } from '@/platform/storage';

/** Whether the balance is hidden, by card ID. */
const hiddenBalances = storedSetting('kCardBalancesHidden', dictionary(flag), {}, { of: 'user' });

/**
 * Returns the balance as it is displayed. It is hidden together with all other amounts, unless the
 * user has chosen otherwise for this card.
 */
export function useCardBalance({ id, balance }: UserCard) {
  const isHiddenByCard = useStoredSetting(hiddenBalances);
  const areAmountsHidden = useAmountsHidden();
  const isHidden = isHiddenByCard[id] ?? areAmountsHidden;
  const balanceText = balance === null ? '--' : `$${formatDecimal(balance, 2)}`;
  return {
    text: isHidden ? HIDDEN_AMOUNT : balanceText,
    isHidden,
    toggle: () => void hiddenBalances.set({ ...isHiddenByCard, [id]: !isHidden }),
  };
}
