/*
 * Draws the card of a position without knowing where its figures come from: prices, profit and
 * return rate are passed in as ready elements. It keeps no state, so a tap only calls `onToggle`,
 * and the card changes once the caller passes a new `isExpanded`. Props that it doesn't use itself
 * go on to the row of tags.
 */
import { ChartCandlestick, ChevronDown, Share2 } from 'lucide-react';
import type { ComponentProps, ReactNode } from 'react';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { SymbolIcon } from '@/views/markets';
import { PositionSymbolHeader } from '../labels/PositionSymbolHeader';
import { PositionTagRow } from '../labels/PositionTagRow';

/**
 * Inherits the props of the tag row, so a new required tag prop has to be supplied by every user
 * of this card too.
 */
interface PositionFrameProps extends ComponentProps<typeof PositionTagRow> {
  readonly symbol: string;
  /** Displayed next to the coin's icon. */
  readonly price: ReactNode;
  /**
   * May contain a button, for instance to explain or change how the profit is calculated.
   */
  readonly profitLabel: ReactNode;
  readonly profit: ReactNode;
  readonly returnRate: ReactNode;
  /**
   * The result is ignored, so a function that returns a promise fits as well.
   */
  readonly onShare: () => unknown;
  /**
   * Decides whether `children` are mounted at all, so hooks inside them run only while the card is
   * expanded.
   */
  readonly isExpanded: boolean;
  readonly onToggle: () => void;
  /** Further figures, displayed when the card is expanded. */
  readonly children: ReactNode;
}

/**
 * Card of an open position, of the user or of another trader. A tap anywhere except on its buttons
 * expands or collapses it.
 */
export function PositionFrame({
  symbol,
  price,
  profitLabel,
  profit,
  returnRate,
  onShare,
  isExpanded,
  onToggle,
  children,
  ...tags
}: PositionFrameProps) {
  const t = useText();
  // The toggle is an empty button stretched behind the header, since buttons can't be nested in
  // one another. The content above it lets taps fall through, and only real `button` elements take
  // them back. Anything tappable in `price` or `profitLabel` must therefore render as a `button`,
  // or the tap would toggle the card. The expanded details lie outside this layer, so tapping them
  // doesn't collapse the card.
  return (
    <Card className="">
      <div className="relative">
        <PressableSurface
          aria-expanded={isExpanded}
          aria-label={`${symbol} ${t('trade_positionDetails')}`}
          onClick={onToggle}
          className="absolute inset-0 rounded-xl"
        />
        <div className="pointer-events-none relative space-y-2.5 p-3 pb-1.5 [&_button]:pointer-events-auto">
          <div className="flex items-center gap-2">
            <SymbolIcon market="future" symbol={symbol} size={20} />
            {price}
            <span className="ms-auto flex gap-2 text-tertiary">
              <IconButton
                icon={ChartCandlestick}
                size="small"
                label={t('trade_chart')}
                onClick={() => push('/coinKline/future', { symbol })}
              />
              <IconButton icon={Share2} size="small" label={t('trade_share')} onClick={onShare} />
            </span>
          </div>
          <div className="flex flex-wrap items-center gap-1">
            <PositionSymbolHeader canSelectContract symbol={symbol} />
            <PositionTagRow {...tags} />
          </div>
          <dl className="flex flex-wrap justify-between gap-x-3 gap-y-2 font-bold text-18 tabular-nums">
            <div>
              <dt className="font-normal text-11 text-secondary">{profitLabel}</dt>
              <dd className="mt-0.5">{profit}</dd>
            </div>
            <div className="text-end">
              <dt className="font-normal text-11 text-secondary">{t('trade_roi')}</dt>
              <dd className="mt-0.5">{returnRate}</dd>
            </div>
          </dl>
          <Icon
            icon={ChevronDown}
            size={14}
            className={`mx-auto text-tertiary transition-transform duration-200 ${isExpanded ? 'rotate-180' : ''}`}
          />
        </div>
      </div>
      {isExpanded && <div className="space-y-3 px-3 pt-1.5 pb-3">{children}</div>}
    </Card>
  );
}
