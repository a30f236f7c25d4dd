/*
 * Shows the always visible part of a position card: price, symbol, tags, profit and return rate,
 * with buttons for the chart and for sharing. A tap elsewhere switches the expanded state that is
 * stored under the position's id. That state isn't read here but comes back as `isExpanded`, which
 * closes the circle through the parent. Figures that follow the price are left to components of
 * their own, so this one only handles the layout and the fixed data of the position.
 */
import { ChartCandlestick, ChevronDown, Share2 } from 'lucide-react';
import type { FuturesPosition } from '@/data/futures/account';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { SymbolIcon } from '@/views/markets';
import { PositionSymbolHeader } from '../labels/PositionSymbolHeader';
import { PositionTagRow } from '../labels/PositionTagRow';
import { shareOpenPosition } from '../poster/sharePosition';
import { AdlIndicator } from './AdlIndicator';
import { choosePriceBasis } from './choosePriceBasis';
import { toggleExpanded } from './expandedPositions';
import { LivePrice, ReturnRate, UnrealisedProfit } from './LiveFigures';

interface PositionSummaryProps {
  readonly position: FuturesPosition;
  /**
   * Has to be the state stored for this same position, because a tap toggles the entry of
   * `position.id`. It only affects the chevron and what screen readers are told. Displaying the
   * details is up to the parent.
   */
  readonly isExpanded: boolean;
}

/** What one wants to know at a glance. A tap anywhere beside the buttons shows the rest. */
export function PositionSummary({ position, isExpanded }: PositionSummaryProps) {
  const t = useText();
  // The id is needed for toggling, the symbol for the icon, the chart and the spoken label.
  const { id, symbol, orderSide, marginCoin } = position;
  // Two layers share the same area. The lower one is a single button that covers everything and
  // toggles the card. The upper one holds the content and ignores taps, except on `button`
  // elements inside it. Without that exception the chart and share buttons would toggle the card
  // instead, and without the rule itself the text would block the button below. The ADL indicator
  // is rendered even for a null level, which it shows as 0 of 5.
  return (
    <div className="relative">
      <PressableSurface
        aria-expanded={isExpanded}
        aria-label={`${symbol} ${t('trade_positionDetails')}`}
        onClick={() => toggleExpanded(id)}
        className="absolute inset-0 rounded-xl"
      />
      <div className="pointer-events-none relative space-y-2.5 p-3 pb-1.5 [&_button]:pointer-events-auto">
        <div className="flex items-center gap-2">
          <SymbolIcon market="future" symbol={symbol} size={20} />
          <LivePrice position={position} />
          <AdlIndicator level={position.adlLevel} />
          <span className="ms-auto flex gap-2 text-tertiary">
            <IconButton
              icon={ChartCandlestick}
              size="small"
              label={t('trade_chart')}
              onClick={() => push('/coinKline/future', { symbol })}
            />
            <IconButton
              icon={Share2}
              size="small"
              label={t('trade_share')}
              onClick={() => shareOpenPosition(position)}
            />
          </span>
        </div>
        <div className="flex flex-wrap items-center gap-x-2 gap-y-1">
          <PositionSymbolHeader choosable symbol={symbol} />
          <PositionTagRow
            buys={orderSide === 'BUY'}
            marginMode={position.positionType}
            splitMode={position.mergeSplitMode}
            leverage={position.leverageLevel}
          />
        </div>
        <dl className="flex flex-wrap justify-between gap-x-3 gap-y-2 font-bold text-18 tabular-nums">
          <div>
            <dt className="font-normal text-11 text-secondary">
              <DottedUnderlineText onClick={choosePriceBasis}>
                {`${t('trade_unPnl')} (${marginCoin})`}
              </DottedUnderlineText>
            </dt>
            <dd className="mt-0.5">
              <UnrealisedProfit position={position} />
            </dd>
          </div>
          <div className="text-end">
            <dt className="font-normal text-11 text-secondary">{t('trade_roi')}</dt>
            <dd className="mt-0.5">
              <ReturnRate position={position} />
            </dd>
          </div>
        </dl>
        <Icon
          icon={ChevronDown}
          size={14}
          className={`mx-auto text-tertiary transition-transform duration-200 ${isExpanded ? 'rotate-180' : ''}`}
        />
      </div>
    </div>
  );
}
