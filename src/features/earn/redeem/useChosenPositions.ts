import { useState } from 'react';
import type { EarnPosition, Redemption } from '@/data/earn';
import { type Decimal, tryParseDecimal } from '@/lib/decimal';

interface Wanted {
  readonly ids: ReadonlySet<string>;
  /** Typed amounts by position id. Positions without a typed amount are redeemed completely. */
  readonly amounts: ReadonlyMap<string, Decimal>;
}

const NOTHING: Wanted = { ids: new Set(), amounts: new Map() };

/** Holds which positions to redeem, and how much of each. */
export function useChosenPositions() {
  const [{ ids, amounts }, setWanted] = useState(NOTHING);

  /** Returns null while the position's total isn't known, even if the user has typed an amount. */
  const amountOf = ({ positionId, totalAmount }: EarnPosition): Decimal | null =>
    totalAmount === null ? null : (amounts.get(positionId) ?? tryParseDecimal(totalAmount));
  const isChosen = ({ positionId }: EarnPosition) => ids.has(positionId);
  return {
    amountOf,
    isChosen,
    /**
     * Returns whether the position now holds less than the typed amount. The user has to correct it
     * themselves.
     */
    exceeds: (position: EarnPosition) =>
      isChosen(position) &&
      amountOf(position)?.gt(tryParseDecimal(position.totalAmount) ?? 0) === true,
    choose(positions: readonly EarnPosition[], isOn: boolean) {
      const next = new Set(ids);
      for (const { positionId } of positions) {
        if (isOn) next.add(positionId);
        else next.delete(positionId);
      }
      setWanted({ ids: next, amounts });
    },
    edit: ({ positionId }: EarnPosition, amount: Decimal) =>
      setWanted({
        ids: new Set(ids).add(positionId),
        amounts: new Map(amounts).set(positionId, amount),
      }),
    /** Called after a redemption: the typed amounts don't apply to the next one. */
    clear: () => setWanted(NOTHING),
    /** Returns the redemptions for the selected positions of a list, in the order of the list. */
    among: (positions: readonly EarnPosition[]): readonly Redemption[] =>
      positions.filter(isChosen).flatMap((position) => {
        const amount = amountOf(position);
        return amount?.gt(0) ? [{ position, amount }] : [];
      }),
  };
}

export type ChosenPositions = ReturnType<typeof useChosenPositions>;
