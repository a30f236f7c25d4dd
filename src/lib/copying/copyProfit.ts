import type { Decimal } from '../decimal';
import { type NullableDecimal, type OptionalDecimal, whenKnown } from '../futures';

/** Profit of a copy so far. */
export interface CopyProfit {
  /** Sum of everything that was booked for positions: profits, losses, fees and funding. */
  readonly realised: OptionalDecimal;
  /** Profit of open positions at the mark price. */
  readonly unrealised: OptionalDecimal;
  /** Lead trader's share of the profit, both paid and pending. */
  readonly profitShare: OptionalDecimal;
}

export const totalProfit = ({
  realised,
  unrealised,
}: Omit<CopyProfit, 'profitShare'>): NullableDecimal =>
  whenKnown({ realised, unrealised }, (known): Decimal => known.realised.plus(known.unrealised));

export const netProfit = (result: CopyProfit): NullableDecimal =>
  whenKnown({ total: totalProfit(result), share: result.profitShare }, ({ total, share }) =>
    total.minus(share),
  );
