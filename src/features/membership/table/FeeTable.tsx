/*
 * Draws the fee table in a box that scrolls sideways, with a slider below it as a visible
 * scrollbar. The box holds the true position: scrolling or resizing it updates `scrolled`, which
 * moves the slider. Dragging the slider only scrolls the box, and the resulting scroll event
 * brings the new value back. The slider is absent if the table fits.
 */
import { useRef, useState } from 'react';
import {
  type LevelMarket,
  levelNumber,
  type MembershipLevel,
  vipNumberOf,
} from '@/data/membership';
import { useText } from '@/texts';
import { keyboardScrollable } from '@/ui-kit/scrolling/keyboardScrollable';
import { readingDirectionSign } from '@/ui-kit/theme/readingDirectionSign';
import { VipTag } from '@/views/membership';
import { amountText, rateText } from '../feeTexts';
import './feeTable.css';

interface FeeTableProps {
  readonly levels: readonly MembershipLevel[];
  readonly market: LevelMarket;
  readonly ownLevelId: string;
}

/** All levels of one market. The first column stays visible while the others scroll. */
export function FeeTable({ levels, market, ownLevelId }: FeeTableProps) {
  const t = useText();
  // Levels are compared by their numbers, not by their ids as strings.
  const ownLevel = levelNumber(ownLevelId);
  const scroller = useRef<HTMLDivElement>(null);
  /** Scroll position in percent, or null if the whole table is visible. */
  const [scrolled, setScrolled] = useState<number | null>(null);

  // The largest distance from the start: a table 900 wide in a box of 360 can scroll by 540. It is
  // 0 before the box is mounted.
  const maxScroll = () => {
    const { scrollWidth = 0, clientWidth = 0 } = scroller.current ?? {};
    return scrollWidth - clientWidth;
  };
  const updateScrollPosition = () => {
    // `scrollLeft` is negative in right-to-left layouts, hence the absolute value.
    const offset = Math.abs(scroller.current?.scrollLeft ?? 0);
    // An offset of 270 out of 540 is 50. The check also prevents a division by 0.
    setScrolled(maxScroll() > 0 ? (offset / maxScroll()) * 100 : null);
  };
  // A ref callback, so that observing starts and ends with the element. The observer reports once
  // soon after `observe`, which sets the first value of `scrolled` without any scrolling. React
  // runs the returned function when it detaches the ref.
  const observeSize = (element: HTMLDivElement | null) => {
    scroller.current = element;
    if (!element) return;
    const observer = new ResizeObserver(updateScrollPosition);
    observer.observe(element);
    return () => observer.disconnect();
  };
  // The reverse of `updateScrollPosition`: 50 percent of 540 is 270, with the sign of the reading
  // direction. It doesn't set `scrolled` itself.
  const scrollTo = (percent: number) => {
    scroller.current?.scrollTo({ left: (percent / 100) * maxScroll() * readingDirectionSign() });
  };

  const isSpot = market === 'spot';
  // The header takes two rows because two conditions share one heading. Together they make six
  // columns, which must match the six cells of each row in the body, so a new column needs changes
  // in both places.
  return (
    <>
      <div
        {...keyboardScrollable}
        ref={observeSize}
        onScroll={updateScrollPosition}
        className="fee-table-scroller"
      >
        <table className="fee-table">
          <thead>
            <tr>
              <th rowSpan={2}>{t('mine_vipFeeTableLevel')}</th>
              <th colSpan={2}>{t('mine_vipUpgradeEitherCondition')}</th>
              <th rowSpan={2}>{t('mine_vipFeeMaker')}</th>
              <th rowSpan={2}>{t('mine_vipFeeTaker')}</th>
              <th rowSpan={2}>
                {t('mine_vipWithdrawAmount24h')}
                <br />
                (USDT)
              </th>
            </tr>
            <tr>
              <th>
                {t(isSpot ? 'mine_vipVolume30Days' : 'mine_vipFuturesVolume30Days')}
                <br />
                (USDT)
              </th>
              <th>
                {t('mine_vipPreviousDayAssets')}
                <br />
                (USDT)
              </th>
            </tr>
          </thead>
          <tbody>
            {levels.map((level) => (
              <tr key={level.levelId}>
                <th scope="row">
                  <VipTag level={vipNumberOf(level)} />
                  {levelNumber(level.levelId) === ownLevel && (
                    <span className="ms-1 rounded-xs border border-accent bg-accent/15 px-0.5 text-10">
                      {t('mine_vipFeeTableMe')}
                    </span>
                  )}
                </th>
                <td>{thresholdText(level, level.firstValue)}</td>
                <td>{thresholdText(level, level.secondValue)}</td>
                <td>{rateText(level.maker)}</td>
                <td>{rateText(level.taker)}</td>
                <td>{amountText(level.withdrawAmount)}</td>
              </tr>
            ))}
          </tbody>
        </table>
      </div>
      {scrolled !== null && (
        <input
          type="range"
          aria-label={t('mine_vipFeeExplanation')}
          value={scrolled}
          onChange={(event) => scrollTo(event.target.valueAsNumber)}
          className="fee-table-scrollbar"
        />
      )}
    </>
  );
}

/** The lowest level is for users who are below its threshold. */
function thresholdText(level: MembershipLevel, threshold: string | null): string {
  // An unknown threshold gets no sign, as "≥--" would make no sense.
  if (threshold === null) return '--';
  // A threshold of 1000 reads "<1,000" at level 0 and "≥1,000" at the others.
  return `${vipNumberOf(level) === 0 ? '<' : '≥'}${amountText(threshold)}`;
}
