/*
 * Draws the picture of a position from texts that are already formatted, so it calculates no
 * figures itself. `options` decides which details appear, `layout` sets size and spacing, and
 * `design` picks the glow and the drawing behind the text. The root element carries `ref` because
 * it is what gets saved: whatever a caller puts around it stays out of the picture.
 */
import type { Ref } from 'react';
import { formatDate } from '@/lib/dates';
import type { UserInfo } from '@/session';
import { useText } from '@/texts';
import { BrandMark } from '@/ui-kit/BrandMark/BrandMark';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { PosterFooter } from '@/views/posters';
import { posterDesigns } from './posterDesigns';
import type { PosterOption } from './posterOptions';

/** Position as displayed on a poster. All texts are formatted as the user has seen them. */
export interface SharedPosition {
  readonly symbol: string;
  readonly isLong: boolean;
  /**
   * Null is displayed as '--'.
   */
  readonly leverage: number | null;
  /** Coin in which profit and prices are given. */
  readonly coin: string;
  /**
   * Decides whether `price` is labelled as the current or the closing price.
   */
  readonly isOpen: boolean;
  /**
   * Must keep its sign when formatted, because the colour of the results can be derived from this
   * text.
   */
  readonly roi: string;
  /**
   * Without the coin, which is added when it is drawn. A text without any digit counts as unknown
   * or hidden.
   */
  readonly profit: string;
  readonly openPrice: string;
  /** Current price of an open position, closing price of a closed one. */
  readonly price: string;
}

/** `pixels` is the width of the saved picture. */
export const POSTER_LAYOUTS = {
  portrait: { width: 270, height: 442, pixels: 1080, sizeClassName: 'w-67.5 h-110.5' },
  landscape: { width: 366, height: 316, pixels: 1920, sizeClassName: 'w-91.5 h-79' },
} as const;

/**
 * Follows the keys of `POSTER_LAYOUTS`. For each layout, the class names there must repeat width
 * and height: with 4 pixels per unit, `w-67.5` is 270 and `h-110.5` is 442.
 */
export type PosterLayout = keyof typeof POSTER_LAYOUTS;

interface PositionPosterProps {
  readonly position: SharedPosition;
  /**
   * Details to display. Symbol, leverage and both prices don't depend on it.
   */
  readonly options: readonly PosterOption[];
  readonly layout: PosterLayout;
  /**
   * Key in `posterDesigns`.
   */
  readonly design: string;
  /**
   * Null leaves out the whole footer, even if name or invitation code are selected.
   */
  readonly user: UserInfo | null;
  /**
   * Reaches the footer only together with the invitation code.
   */
  readonly inviteLink: string;
  /** When the poster was created, in milliseconds. */
  readonly time: number;
  /** Element that is saved as a picture. */
  readonly ref: Ref<HTMLDivElement>;
}

/** Picture of a position, to save or share. Always dark, in both themes of the app. */
export function PositionPoster(props: PositionPosterProps) {
  const { position, options, layout, design, user, inviteLink, time, ref } = props;
  const t = useText();
  const { symbol, isLong, leverage, coin, isOpen, roi, profit, openPrice, price } = position;
  const { glowColour = '', drawing } = posterDesigns[design] ?? {};
  const shows = (option: PosterOption) => options.includes(option);
  // The colour shows whether it was a profit or a loss. If the profit is unknown or hidden, the
  // return decides.
  const colour = signedValueColour(/\d/.test(profit) ? profit : roi, 'text-white');
  const isWide = layout === 'landscape';
  // The code belongs to the user, so the option alone isn't enough. The footer appears for the
  // code or the name, and receives null for whichever of them is switched off.
  const showsCode = shows('invite_code') && user !== null;
  // The drawing is made for the portrait size, 270 × 442. Landscape displays a section of it: 270
  // × 233 has nearly the same ratio as 366 × 316, about 1.16, so the section fills the poster
  // without empty bars. The amount is set in `text-28` when it stands alone, and in `text-18`
  // below the return.
  return (
    <div
      ref={ref}
      dir="ltr"
      style={{
        background: `radial-gradient(circle at 78% 60%, ${glowColour}, transparent 65%) #07090d`,
      }}
      className={`${POSTER_LAYOUTS[layout].sizeClassName} relative overflow-clip text-white [--text-color-tertiary:#ffffffb3]`}
    >
      <svg
        aria-hidden="true"
        viewBox={isWide ? '0 210 270 233' : '0 38 270 442'}
        fill="none"
        strokeLinecap="round"
        className="absolute inset-0 size-full opacity-80"
      >
        {drawing}
      </svg>
      <div className="relative p-4">
        <div className="flex items-center gap-1.5 font-bold text-12">
          <BrandMark size={16} />
          Tembix
          <span className="ms-auto font-normal text-9 tabular-nums">
            {formatDate(time, 'yyyy-MM-dd HH:mm')}
          </span>
        </div>
        <p className={`${isWide ? 'mt-3' : 'mt-5'} flex items-center gap-1.5 font-bold text-16`}>
          {symbol}
          <Badge>{t('trade_perpetual')}</Badge>
        </p>
        <p className="mt-1.5 flex gap-1.5">
          {shows('direction') && (
            <Badge className={isLong ? 'bg-rise' : 'bg-fall'}>
              {t(isLong ? 'trade_long' : 'trade_short')}
            </Badge>
          )}
          <Badge>{leverage === null ? '--' : `${leverage}X`}</Badge>
        </p>
        <div className={`${isWide ? 'mt-2' : 'mt-5'} ${colour} font-bold tabular-nums`}>
          {shows('roi') && <Result className="text-32">{roi}</Result>}
          {shows('income') && (
            <Result className={shows('roi') ? 'text-18' : 'text-28'}>{`${profit} ${coin}`}</Result>
          )}
        </div>
        <dl className={`${isWide ? 'mt-2 flex gap-8' : 'mt-5 space-y-3'} text-11`}>
          <Price label={t('trade_openPrice')} value={`${openPrice} ${coin}`} />
          <Price
            label={t(isOpen ? 'trade_currentPrice' : 'trade_closePrice')}
            value={`${price} ${coin}`}
          />
        </dl>
      </div>
      {(showsCode || shows('nick')) && user && (
        <PosterFooter
          qrCodeSize={isWide ? 54 : 72}
          user={shows('nick') ? user : null}
          invitation={showsCode ? { code: user.inviteCode ?? '', link: inviteLink } : null}
        />
      )}
    </div>
  );
}

/**
 * Takes a single string, which is why amount and coin are joined before they are passed.
 */
const Result = ({ className, children }: { className: string; children: string }) => (
  <p className="flex leading-tight">
    <ShrinkText className={className}>{children}</ShrinkText>
  </p>
);

/**
 * `className` replaces the default background instead of adding to it, so that `bg-rise` or
 * `bg-fall` doesn't compete with a second background class.
 */
const Badge = ({
  className = 'bg-white/16',
  children,
}: {
  className?: string;
  children: string;
}) => (
  <span className={`${className} rounded-sm px-1.5 py-0.5 font-medium text-10`}>{children}</span>
);

/**
 * Renders `dt` and `dd`, so it belongs inside a `dl`.
 */
const Price = ({ label, value }: { readonly label: string; readonly value: string }) => (
  <div>
    <dt className="opacity-70">{label}</dt>
    <dd className="mt-0.5 font-semibold text-14 tabular-nums">{value}</dd>
  </div>
);
