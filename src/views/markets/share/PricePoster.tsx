/*
 * Lays out a poster with the live price and change of a symbol over a drawn background, to be
 * saved as an image through the ref. Price, change and time keep updating while it is on screen,
 * so the image shows the values of the moment it is made. The footer appears if there is a user or
 * an invitation, and is left out if both are null.
 */
import { type Ref, useSyncExternalStore } from 'react';
import { type SymbolRef, useTicker } from '@/data/markets';
import { formatDate } from '@/lib/dates';
import { formatDecimal } from '@/lib/numbers';
import { onEverySecond } from '@/platform/ticks';
import type { UserInfo } from '@/session';
import { useText } from '@/texts';
import { BrandMark } from '@/ui-kit/BrandMark/BrandMark';
import { PriceChangeText } from '@/ui-kit/PriceChange/PriceChangeText';
import { priceChangeColour } from '@/ui-kit/theme/priceColours';
import { type Invitation, PosterFooter, posterBackgrounds } from '@/views/posters';
import { SymbolIcon, SymbolName } from '../symbols/SymbolName';
import { usePricePrecision } from '../symbols/symbolPrices';

interface PricePosterProps extends SymbolRef {
  /**
   * Key in `posterBackgrounds`.
   */
  readonly design: string;
  /** User whose name and avatar are shown, or null to hide them. */
  readonly user: UserInfo | null;
  /**
   * Code and link for the footer, or null to leave them out.
   */
  readonly invitation: Invitation | null;
  /** Element that is saved as an image. */
  readonly ref: Ref<HTMLDivElement>;
}

/** Image of a symbol's current price, to share with friends. Dark in both themes. */
export function PricePoster({ market, symbol, design, user, invitation, ref }: PricePosterProps) {
  const t = useText();
  // The snapshot has to be a string. React compares snapshots by identity, so equal texts cause no
  // new render, whereas a new Date object on each call would look like a constant change.
  const time = useSyncExternalStore(onEverySecond, () => formatDate(Date.now()));
  // Undefined until a ticker is there. The poster then shows "--" instead of a price.
  const price = useTicker(market, symbol, (ticker) => ticker?.close);
  const change = useTicker(market, symbol, (ticker) => ticker?.rose);
  const decimals = usePricePrecision(market, symbol);
  // An unknown design leaves out the drawing instead of failing. Drawings use a view box of 270 by
  // 480, the size of the poster itself: with Tailwind's default spacing of 4 pixels, `w-67.5` is
  // 67.5 × 4 = 270 and `h-120` is 120 × 4 = 480. Change these sizes together, or the drawing no
  // longer fills the poster.
  const { glowColour = '', drawing } = posterBackgrounds[design] ?? {};
  return (
    <div
      ref={ref}
      dir="ltr"
      style={{
        background: `radial-gradient(circle at 75% 65%, ${glowColour}, transparent 65%) #07090d`,
      }}
      className="relative h-120 w-67.5 overflow-clip rounded text-white [--text-color-tertiary:#ffffffb3]"
    >
      <svg
        aria-hidden="true"
        viewBox="0 0 270 480"
        fill="none"
        strokeLinecap="round"
        className="absolute inset-0 size-full"
      >
        {drawing}
      </svg>
      <div className="relative p-3">
        <div className="flex items-center gap-1.5 font-bold text-12">
          <BrandMark size={16} />
          Tembix
          <span className="ms-auto font-normal text-9 tabular-nums">{time}</span>
        </div>
        <p className="mt-1.5 font-medium text-12 opacity-76">Every market, one touch away</p>
        <div className="mt-4 flex items-center gap-2">
          <SymbolIcon market={market} symbol={symbol} size={32} />
          <div className="min-w-0">
            <SymbolName market={market} symbol={symbol} className="text-14" />
            <p className="text-11 opacity-70">
              {t(market === 'spot' ? 'market_spot' : 'market_futures')}
            </p>
          </div>
        </div>
        <p className="mt-4 text-11 opacity-70">{t('market_currentPrice')}</p>
        <p className={`font-bold text-24 tabular-nums ${priceChangeColour(change)}`}>
          {price ? formatDecimal(price, decimals) : '--'}
        </p>
        <PriceChangeText rate={change} className="block font-medium text-12" />
      </div>
      {(user || invitation) && <PosterFooter user={user} invitation={invitation} />}
    </div>
  );
}
