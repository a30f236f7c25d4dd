import { type Ref, useState } from 'react';
import { type Listed, latestTicker } from '@/data/markets';
import { formatDate } from '@/lib/dates';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { BrandMark } from '@/ui-kit/BrandMark/BrandMark';
import { ChangeText } from '@/ui-kit/Change/ChangeText';
import { QrCode } from '@/ui-kit/QrCode/QrCode';
import { priceChangeColour } from '@/ui-kit/theme/priceColours';
import { SymbolName, usePricePrecision } from '@/views/markets';

/** A chart as it was drawn, and the newest price in it: another one beside it would raise doubts. */
export interface ChartMoment {
  readonly picture: string;
  readonly price: string | null;
}

interface ChartPosterProps extends Listed {
  /** Null when there is no chart yet. */
  readonly moment: ChartMoment | null;
  /** Of the sender's invitation; empty for a guest. */
  readonly code: string;
  readonly link: string;
  readonly ref: Ref<HTMLDivElement>;
}

/** A symbol at one moment: price and chart stand still. The sender's invitation is below. */
export function ChartPoster({ market, symbol, moment, code, link, ref }: ChartPosterProps) {
  const t = useText();
  const places = usePricePrecision(market, symbol);
  const [{ time, ticker }] = useState(() => ({
    time: formatDate(Date.now(), 'yyyy-MM-dd HH:mm'),
    ticker: latestTicker({ market, symbol }),
  }));
  const price = moment?.price ?? ticker?.close;
  return (
    <div ref={ref} className="bg-page">
      <div className="flex items-start justify-between gap-3 p-4">
        <div className="min-w-0 space-y-1">
          <SymbolName badges market={market} symbol={symbol} className="text-16" />
          <p dir="ltr" className="flex items-baseline gap-2">
            <span
              className={`font-bold text-24 tabular-nums ${priceChangeColour(ticker?.rose) ?? ''}`}
            >
              {price ? formatDecimal(price, places) : '--'}
            </span>
            <ChangeText rate={ticker?.rose} className="font-medium text-12" />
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
      {moment && <img src={moment.picture} alt="" className="w-full" />}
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
