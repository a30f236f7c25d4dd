import { useState } from 'react';
import type { EarnPosition, Redemption } from '@/data/earn';
import { type Decimal, tryParseDecimal } from '@/lib/decimal';

interface Selection {
  readonly ids: ReadonlySet<string>;
  /** Typed amounts by position ID. Positions without a typed amount are redeemed completely. */
  readonly amounts: ReadonlyMap<string, Decimal>;
}

const NOTHING: Selection = { ids: new Set(), amounts: new Map() };

/** Holds which positions to redeem, and how much of each. */
export function usePositionSelection() {
  const [{ ids, amounts }, setSelection] = useState(NOTHING);

  /** Returns null while the position's total isn't known, even if the user has typed an amount. */
  const amountOf = ({ positionId, totalAmount }: EarnPosition): Decimal | null =>
    totalAmount === null ? null : (amounts.get(positionId) ?? tryParseDecimal(totalAmount));
  const isSelected = ({ positionId }: EarnPosition) => ids.has(positionId);
  return {
    amountOf,
    isSelected,
    /**
     * Returns whether the position now holds less than the typed amount. The user has to correct it
     * themselves.
     */
    exceeds: (position: EarnPosition) =>
      isSelected(position) &&
      amountOf(position)?.gt(tryParseDecimal(position.totalAmount) ?? 0) === true,
    select(positions: readonly EarnPosition[], isOn: boolean) {
      const next = new Set(ids);
      for (const { positionId } of positions) {
        if (isOn) next.add(positionId);
        else next.delete(positionId);
      }
      setSelection({ ids: next, amounts });
    },
    setAmount: ({ positionId }: EarnPosition, amount: Decimal) =>
      setSelection({
        ids: new Set(ids).add(positionId),
        amounts: new Map(amounts).set(positionId, amount),
      }),
    /** Called after a redemption: the typed amounts don't apply to the next one. */
    clear: () => setSelection(NOTHING),
    /** Returns the redemptions for the selected positions of a list, in the order of the list. */
    redemptionsFrom: (positions: readonly EarnPosition[]): readonly Redemption[] =>
      positions.filter(isSelected).flatMap((position) => {
        const amount = amountOf(position);
        return amount?.gt(0) ? [{ position, amount }] : [];
      }),
  };
}

export type PositionSelection = ReturnType<typeof usePositionSelection>;
