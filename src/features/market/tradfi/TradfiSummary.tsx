/*
 * Shows a card with the market's status and, if configured, its turnover and its counts of risen
 * and fallen symbols. The banner is loaded by tab id and fetched again at an interval. Before
 * anything is drawn, a chain of checks makes sure that each part has its data.
 */
import { useQuery } from '@tanstack/react-query';
import { type MarketTab, type TradfiBoardConfig, tradfiBannerQuery } from '@/data/marketTabs';
import { formatCompact } from '@/lib/numbers';
import { serverNowMs } from '@/net/http';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { Breadth } from './Breadth';
import { marketSession } from './marketSession';
import { TradfiStatus } from './TradfiStatus';

/**
 * Passed to the interval task, so the figures can be about a minute old.
 */
const REFRESH_SECONDS = 60;

/** The texts beside the figures, by the time that they are from. */
const DATA_TEXTS: Record<string, { turnover: string; breadth: string }> = {
  LATEST: { turnover: 'market_tradfiTodayTurnover', breadth: 'market_tradfiTodayBreadth' },
  TODAY_CLOSE: { turnover: 'market_tradfiClosingTurnover', breadth: 'market_tradfiClosingBreadth' },
  LAST_CLOSE: { turnover: 'market_tradfiPreviousTurnover', breadth: 'market_tradfiPreviousClose' },
};

interface TradfiSummaryProps {
  readonly tab: MarketTab;
  readonly config: TradfiBoardConfig;
}

/** The stock market as a whole. Nothing is shown of it while a part is missing. */
export function TradfiSummary({ tab, config }: TradfiSummaryProps) {
  const t = useText();
  const { data: banner, refetch } = useQuery(tradfiBannerQuery(tab.id));
  useIntervalTask(REFRESH_SECONDS, refetch, { firstCounter: 1 });
  const hasBreadth = config.showBreadth === 1;
  const hasTurnover = config.showTurnover === 1;
  // An unknown `dataMode` gives undefined, and so does a banner that has not loaded; the check
  // below then hides the card.
  const texts = DATA_TEXTS[banner?.dataMode ?? ''];
  // The session is worked out in each render from the server's time, so a wrong device clock does
  // not shift it.
  if (!banner || !texts || !marketSession(banner, serverNowMs())) return null;
  // The time of the data matters only if figures are shown; a card with the status alone does
  // without it.
  if ((hasBreadth || hasTurnover) && banner.dataTime === null) return null;
  // The comparison is negated so that NaN is turned away as well: text that is not a number fails
  // `>= 0`, just as '-5' does. '0' passes.
  if (hasTurnover && !(banner.totalTurnover !== '' && Number(banner.totalTurnover) >= 0)) {
    return null;
  }
  return (
    <Card className="p-3">
      <div className="flex items-start gap-3">
        <TradfiStatus banner={banner} />
        {hasTurnover && (
          <p className="max-w-1/2 text-end">
            <span dir="ltr" className="font-bold text-14 tabular-nums">
              ${formatCompact(banner.totalTurnover)}
            </span>
            <span className="mt-0.5 block text-12 text-tertiary">{t(texts.turnover)}</span>
          </p>
        )}
      </div>
      {hasBreadth && (
        <Breadth title={t(texts.breadth)} up={banner.upCount} down={banner.downCount} />
      )}
    </Card>
  );
}
