import { useState } from 'react';
import type { EarnPosition, Redemption } from '@/data/earn';
import { type Decimal, tryParseDecimal } from '@/lib/decimal';

interface Wanted {
  readonly ids: ReadonlySet<string>;
  /** What was typed, by position: all that is there leaves of the others. */
  readonly amounts: ReadonlyMap<string, Decimal>;
}

const NOTHING: Wanted = { ids: new Set(), amounts: new Map() };

/** Which positions are to be redeemed, and how much of each. */
export function useChosenPositions() {
  const [{ ids, amounts }, setWanted] = useState(NOTHING);

  /** Null while nobody knows how much there is, whatever was typed. */
  const amountOf = ({ positionId, totalAmount }: EarnPosition): Decimal | null =>
    totalAmount === null ? null : (amounts.get(positionId) ?? tryParseDecimal(totalAmount));
  const isChosen = ({ positionId }: EarnPosition) => ids.has(positionId);
  return {
    amountOf,
    isChosen,
    /** By now there is less than the user has typed: he says himself what is to leave. */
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
    /** What was typed for one redemption says nothing of the next. */
    clear: () => setWanted(NOTHING),
    /** Those of a list that are chosen, in its order. */
    among: (positions: readonly EarnPosition[]): readonly Redemption[] =>
      positions.filter(isChosen).flatMap((position) => {
        const amount = amountOf(position);
        return amount?.gt(0) ? [{ position, amount }] : [];
      }),
  };
}

export type ChosenPositions = ReturnType<typeof useChosenPositions>;
