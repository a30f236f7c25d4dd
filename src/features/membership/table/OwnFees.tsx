/*
 * Lists the maker and taker rates of the spot and futures markets, one row each. Without a level
 * it renders the same rows with null rates, so it can stand in as its own loading state.
 */
import type { FeeLevel } from '@/data/membership';
import { useText } from '@/texts';
import { RateCell } from '../upgrade/RateCell';

/** The user's fee rates in each market. `level` is null until they are loaded. */
export function OwnFees({ level }: { readonly level: FeeLevel | null }) {
  const t = useText();
  // `as const` keeps each row a tuple and its title a literal text key, which also serves as the
  // React key.
  const markets = [
    ['mine_personalSpotFeeRate', level?.currencySpotMaker, level?.currencySpotTaker],
    ['mine_userContractRate', level?.currencyFuturesMaker, level?.currencyFuturesTaker],
  ] as const;
  return (
    <div className="space-y-4">
      {markets.map(([title, maker, taker]) => (
        <section key={title} className="flex items-center gap-3">
          <h2 className="min-w-0 flex-1 font-medium text-14">{t(title)}</h2>
          <RateCell name="Maker" rate={maker ?? null} className="w-16 items-end min-[360px]:w-20" />
          <RateCell name="Taker" rate={taker ?? null} className="w-16 items-end min-[360px]:w-20" />
        </section>
      ))}
    </div>
  );
}
