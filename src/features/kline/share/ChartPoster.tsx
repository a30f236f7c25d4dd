import { type Ref, useState } from 'react';
import { latestTicker, type SymbolRef } from '@/data/markets';
import { formatDate } from '@/lib/dates';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { BrandMark } from '@/ui-kit/BrandMark/BrandMark';
import { PriceChangeText } from '@/ui-kit/PriceChange/PriceChangeText';
import { QrCode } from '@/ui-kit/QrCode/QrCode';
import { priceChangeColour } from '@/ui-kit/theme/priceColours';
import { SymbolName, usePricePrecision } from '@/views/markets';

/**
 * Picture of a chart, with the newest price in it. The poster displays this price, so that both
 * match.
 */
export interface ChartSnapshot {
  readonly picture: string;
  readonly price: string | null;
}

interface ChartPosterProps extends SymbolRef {
  /** Null if the chart hasn't loaded. */
  readonly snapshot: ChartSnapshot | null;
  /** Invitation code and link of the user. Empty if they aren't signed in. */
  readonly code: string;
  readonly link: string;
  readonly ref: Ref<HTMLDivElement>;
}

/**
 * Picture to share: price and chart of a symbol at one moment, with the user's invitation below.
 */
export function ChartPoster({ market, symbol, snapshot, code, link, ref }: ChartPosterProps) {
  const t = useText();
  const decimals = usePricePrecision(market, symbol);
  const [{ time, ticker }] = useState(() => ({
    time: formatDate(Date.now(), 'yyyy-MM-dd HH:mm'),
    ticker: latestTicker({ market, symbol }),
  }));
  const price = snapshot?.price ?? ticker?.close;
  return (
    <div ref={ref} className="bg-page">
      <div className="flex items-start justify-between gap-3 p-4">
        <div className="min-w-0 space-y-1">
          <SymbolName badges market={market} symbol={symbol} className="text-16" />
          <p dir="ltr" className="flex items-baseline gap-2">
            <span
              className={`font-bold text-24 tabular-nums ${priceChangeColour(ticker?.rose) ?? ''}`}
            >
              {price ? formatDecimal(price, decimals) : '--'}
            </span>
            <PriceChangeText rate={ticker?.rose} className="font-medium text-12" />
          </p>
        </div>
        <div className="shrink-0 text-end text-10 text-tertiary tabular-nums">
          <p className="flex items-center justify-end gap-1 font-bold text-12 text-primary">
            <BrandMark size={14} />
            Tembix
          </p>
          <p className="mt-1">
            <bdi dir="ltr">{time}</bdi>
          </p>
        </div>
      </div>
      {snapshot && <img src={snapshot.picture} alt="" className="w-full" />}
      {(code || link) && (
        <div className="flex items-center justify-between gap-4 bg-[#33e3ff] px-4 py-3 text-black">
          <span className="font-medium text-16">
            {code && `${t('common_inviteCode')}: ${code}`}
          </span>
          {link && <QrCode text={link} size={66} />}
        </div>
      )}
    </div>
  );
}
