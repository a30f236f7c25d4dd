/*
 * Shows what a level costs in fees and how far the user is from reaching it in one market.
 * `LevelDetails` picks the user's progress for that market and passes it to two `Requirement`
 * blocks, one for the trading volume and one for the assets. Either is enough, so both share the
 * level's status and the same link to trading.
 */
import { HIDDEN_AMOUNT, useAmountsHidden } from '@/data/assets/display';
import {
  type LevelMarket,
  type LevelProgress,
  type MembershipLevel,
  vipNumberOf,
} from '@/data/membership';
import { dispatchDeepLink } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { ProgressBar } from '@/ui-kit/Progress/ProgressBar';
import { amountText } from '../feeTexts';
import { type LevelStatus, requirementProgress } from './levelStatus';
import { RateCell } from './RateCell';

/**
 * Typed by `LevelMarket`, so a new market without a link fails to compile.
 */
export const tradeLinks: Readonly<Record<LevelMarket, string>> = {
  spot: 'coinmap_trading',
  futures: 'future_trading',
};

/** Codes of the markets in `LevelProgress`. */
const MARKET_CODES: Readonly<Record<LevelMarket, number>> = { spot: 1, futures: 2 };

interface LevelDetailsProps {
  readonly market: LevelMarket;
  /** Undefined if the level doesn't exist in this market. */
  readonly level: MembershipLevel | undefined;
  readonly status: LevelStatus;
  readonly progress: LevelProgress;
}

/** Fee rates of a level in one market, and the two ways to reach it. */
export function LevelDetails({ market, level, status, progress }: LevelDetailsProps) {
  const t = useText();
  const isHidden = useAmountsHidden();
  // Has to stay below the hooks, which must run in the same order at each rendering.
  if (!level) return <EmptyState compact className="py-5" />;
  const isSpot = market === 'spot';
  // Without an entry for this market both achieved amounts become null, which `amountText` shows
  // as "--".
  const ownProgress = progress.levelInfo.find(({ type }) => type === MARKET_CODES[market]);
  const shared = { status, onTrade: () => dispatchDeepLink(tradeLinks[market]) };
  // Only the block for the assets receives `isHidden`. The trading volume stays visible even if
  // the user hides their balances.
  return (
    <div className="px-3 pt-4 pb-4">
      <h3 className="font-medium text-14">
        VIP{vipNumberOf(level)} · {t(isSpot ? 'mine_personalSpotFeeRate' : 'mine_userContractRate')}
      </h3>
      <div className="mt-2.5 mb-6 flex justify-between">
        <RateCell name="Maker" rate={level.maker} />
        <RateCell name="Taker" rate={level.taker} className="items-end" />
      </div>
      <Requirement
        {...shared}
        label={t(isSpot ? 'mine_vipVolume30Days' : 'mine_vipFuturesVolume30Days')}
        achievedAmount={ownProgress?.satisfyFirstValue ?? null}
        requiredAmount={level.firstValue}
      />
      <div className="my-4 flex justify-center">
        <span className="rounded-full bg-accent/12 px-3 py-1 text-12 text-accent">
          {t('mine_or')}
        </span>
      </div>
      <Requirement
        {...shared}
        label={t('mine_vipPreviousDayAssets')}
        achievedAmount={ownProgress?.satisfySecondValue ?? null}
        requiredAmount={level.secondValue}
        isHidden={isHidden}
      />
    </div>
  );
}

interface RequirementProps {
  readonly label: string;
  /**
   * What the user has reached so far. It is ignored once the level is completed.
   */
  readonly achievedAmount: string | null;
  readonly requiredAmount: string | null;
  /** Hides the user's amount, if they have chosen to hide their balances. */
  readonly isHidden?: boolean;
  /**
   * Applies to the level as a whole, not to this requirement alone.
   */
  readonly status: LevelStatus;
  readonly onTrade: () => void;
}

function Requirement({
  label,
  achievedAmount,
  requiredAmount,
  isHidden = false,
  status,
  onTrade,
}: RequirementProps) {
  const t = useText();
  // A completed level shows the required amount on both sides, such as "1,000/1,000", even if the
  // user met only the other requirement.
  const isDone = status === 'completed';
  // While the amount is hidden, the bar stays at 0, since its length would give away the share
  // that was reached. A completed level needs no hiding, because it doesn't show the user's own
  // amount. The button gets a handler only if the status is "available"; a locked level has the
  // same label, but no action.
  return (
    <div className="flex items-center gap-4">
      <div className="min-w-0 flex-1">
        <p className="mb-2 text-12 text-secondary">{label} (USDT)</p>
        <ProgressBar
          value={
            isHidden && !isDone ? 0 : requirementProgress(status, achievedAmount, requiredAmount)
          }
          label={label}
          tone={status === 'locked' ? 'neutral' : 'accent'}
        />
        <p className="wrap-anywhere mt-1.5 text-12 tabular-nums">
          <bdi>
            {isDone
              ? amountText(requiredAmount)
              : isHidden
                ? HIDDEN_AMOUNT
                : amountText(achievedAmount)}
            <span className="text-secondary">/{amountText(requiredAmount)}</span>
          </bdi>
        </p>
      </div>
      <Button
        size="small"
        fit="loose"
        label={t(isDone ? 'mine_vipCompleted' : 'mine_spotTradeType')}
        onClick={status === 'available' ? onTrade : undefined}
        className="min-w-17"
      />
    </div>
  );
}
