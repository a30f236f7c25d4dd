import type { FeeLevel } from '@/data/membership';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { RateCell } from '../upgrade/RateCell';

/** What the user pays in each market; unknown until the exchange has told. */
export function OwnFees({ level }: { readonly level: FeeLevel | undefined }) {
  const t = useText();
  const markets = [
    ['mine_personalSpotFeeRate', level?.currencySpotMaker, level?.currencySpotTaker],
    ['mine_userContractRate', level?.currencyFuturesMaker, level?.currencyFuturesTaker],
  ] as const;
  return (
    <Card className="mb-3 space-y-4 p-4">
      {markets.map(([title, maker, taker]) => (
        <section key={title} className="flex items-center gap-3">
          <h2 className="min-w-0 flex-1 font-medium text-14">{t(title)}</h2>
          <RateCell name="Maker" rate={maker ?? null} className="w-16 items-end min-[360px]:w-20" />
          <RateCell name="Taker" rate={taker ?? null} className="w-16 items-end min-[360px]:w-20" />
        </section>
      ))}
    </Card>
  );
}
