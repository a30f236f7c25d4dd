/*
 * Loads the banner of a tab, and shows the market's status with its turnover and the numbers of
 * risen and fallen symbols. The configuration decides which of the two figures appear, and the
 * banner's `dataMode` decides their titles. `TradfiSummary` checks all the data first and leaves
 * out the whole card if a required part is missing, so `TradfiStatus` and `Breadth` get complete
 * data. The banner is fetched again at intervals, while the countdown in `TradfiStatus` ticks by
 * itself.
 */
import { useQuery } from '@tanstack/react-query';
import { type MarketTab, type TradfiBoardConfig, tradfiBannerQuery } from '@/data/markets/tabs';
import { formatDecimal } from '@/lib/numbers';
import { serverNowMs } from '@/net/http';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { marketSession } from './marketSession';
import { TradfiStatus } from './TradfiStatus';

const REFRESH_SECONDS = 60;

/**
 * Text keys for the titles of the figures, by the banner's `dataMode`: current figures, those of
 * today's close, or those of the previous close.
 */
const TITLES_BY_DATA_MODE: Record<string, { turnover: string; breadth: string }> = {
  LATEST: { turnover: 'market_tradfiTodayTurnover', breadth: 'market_tradfiTodayBreadth' },
  TODAY_CLOSE: { turnover: 'market_tradfiClosingTurnover', breadth: 'market_tradfiClosingBreadth' },
  LAST_CLOSE: { turnover: 'market_tradfiPreviousTurnover', breadth: 'market_tradfiPreviousClose' },
};

interface TradfiSummaryProps {
  readonly tab: MarketTab;
  readonly config: TradfiBoardConfig;
}

/** Overview of the stock market. Renders nothing if any part of the data is missing. */
export function TradfiSummary({ tab, config }: TradfiSummaryProps) {
  const t = useText();
  const { data: banner, refetch } = useQuery(tradfiBannerQuery(tab.id));
  useIntervalTask(REFRESH_SECONDS, refetch, { waitsFirst: true });
  // The flags are numbers, and only 1 turns a figure on.
  const hasBreadth = config.showBreadth === 1;
  const hasTurnover = config.showTurnover === 1;
  // A mode without an entry gives undefined, which hides the card below. The same happens while
  // the banner is still loading.
  const titles = TITLES_BY_DATA_MODE[banner?.dataMode ?? ''];
  // `TradfiStatus` calls `marketSession` again for its own rendering. Without the check here, a
  // banner that has no session would leave a card without a status.
  if (!banner || !titles || !marketSession(banner, serverNowMs())) return null;
  // The time of the data matters only if a figure is shown. A card with the status alone does
  // without it.
  if ((hasBreadth || hasTurnover) && banner.dataTime === null) return null;
  // The empty string needs its own check, because `Number('')` is 0 and would pass as a turnover.
  // The comparison is negated so that text that isn't a number is rejected too: NaN >= 0 is false.
  if (hasTurnover && !(banner.totalTurnover !== '' && Number(banner.totalTurnover) >= 0)) {
    return null;
  }
  return (
    <Card className="p-3">
      <div className="flex items-start gap-3">
        <TradfiStatus banner={banner} />
        {hasTurnover && (
          <p className="wrap-break-word max-w-1/2 text-end">
            <span dir="ltr" className="font-bold text-14 tabular-nums">
              ${formatDecimal(banner.totalTurnover, 2)}
            </span>
            <span className="mt-0.5 block text-12 text-tertiary">{t(titles.turnover)}</span>
          </p>
        )}
      </div>
      {hasBreadth && (
        <Breadth title={t(titles.breadth)} up={banner.upCount} down={banner.downCount} />
      )}
    </Card>
  );
}

interface BreadthProps {
  readonly title: string;
  readonly up: number;
  readonly down: number;
}

/** Compares how many symbols have risen and how many have fallen. */
function Breadth({ title, up, down }: BreadthProps) {
  const t = useText();
  // The two parts share the width in the ratio of the counts: 30 up and 10 down give three
  // quarters and one quarter. If both counts are 0, neither part would grow and the bar would have
  // no width, so both get 1 and a neutral colour.
  const isEmpty = up + down === 0;
  return (
    <div className="mt-3 text-12">
      <p className="text-tertiary">{title}</p>
      <div className="mt-2 mb-1 flex h-2 gap-0.5 overflow-clip rounded">
        <span style={{ flexGrow: isEmpty ? 1 : up }} className={isEmpty ? 'bg-fill' : 'bg-rise'} />
        <span
          style={{ flexGrow: isEmpty ? 1 : down }}
          className={isEmpty ? 'bg-fill' : 'bg-fall'}
        />
      </div>
      <p className="flex justify-between tabular-nums">
        <span className="text-rise">{t('market_tradfiRiseCount', { count: up })}</span>
        <span className="text-fall">{t('market_tradfiFallCount', { count: down })}</span>
      </p>
    </div>
  );
}
