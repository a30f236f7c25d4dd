import { HIDDEN_AMOUNT, useAmountsHidden } from '@/data/assets/display';
import type { UserCard } from '@/data/cards';
import { formatDecimal } from '@/lib/numbers';
import { dictionary, flag } from '@/lib/read';
import { storedChoice, useChoice } from '@/platform/storage';

/** By card, whatever place it has in the list. */
const chosen = storedChoice('kCardBalancesHidden', dictionary(flag), {}, { of: 'user' });

/** A balance is hidden with all other amounts, until its own eye says otherwise. */
export function useCardBalance({ id, balance }: UserCard) {
  const choices = useChoice(chosen);
  const allHidden = useAmountsHidden();
  const isHidden = choices[id] ?? allHidden;
  const shown = balance === null ? '--' : `$${formatDecimal(balance, 2)}`;
  return {
    text: isHidden ? HIDDEN_AMOUNT : shown,
    isHidden,
    toggle: () => void chosen.set({ ...choices, [id]: !isHidden }),
  };
}
