import type { Decimal } from '../decimal';
import { type Figure, type Given, whenKnown } from '../futures';

/** What a copy has brought so far. */
export interface CopyResult {
  /** All that was booked for positions: profits, losses, fees and funding. */
  readonly realised: Given;
  /** At the mark price. */
  readonly unrealised: Given;
  /** The lead trader's part, paid and pending. */
  readonly profitShare: Given;
}

export const totalProfit = ({ realised, unrealised }: Omit<CopyResult, 'profitShare'>): Figure =>
  whenKnown({ realised, unrealised }, (known): Decimal => known.realised.plus(known.unrealised));

export const netProfit = (result: CopyResult): Figure =>
  whenKnown({ total: totalProfit(result), share: result.profitShare }, ({ total, share }) =>
    total.minus(share),
  );
