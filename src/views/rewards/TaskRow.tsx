/*
 * Shows a reward task with its progress, its reward and one button. The state, computed from the
 * task and the server's time, decides which time the countdown runs to and what the button says,
 * looks like and does. The caller supplies the callbacks for claiming and starting, while the
 * loading state of the button is looked up by a key made from the task's id.
 */
import { Gift } from 'lucide-react';
import {
  parseTaskTime,
  type RewardTask,
  rewardActionKey,
  type TaskState,
  taskState,
} from '@/data/rewards';
import { useIsSending } from '@/data/sending';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { serverNowMs, useServerTime } from '@/net/http';
import { l10nTranslate, useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Countdown } from '@/ui-kit/Countdown/Countdown';
import { Icon } from '@/ui-kit/Icon';
import { ProgressBar } from '@/ui-kit/Progress/ProgressBar';

/**
 * Text keys by the reward type in the task's data. The keys are plain strings, so the compiler
 * doesn't notice a type that is absent here.
 */
const REWARD_TEXTS: Readonly<Record<string, string>> = {
  RAFFLE_TICKET: 'growth_rewardAmountTicket',
  LUCK_COIN: 'growth_rewardAmountLuckCoin',
  COUPON_TRIAL_FUNDS: 'growth_rewardAmountTrialFunds',
  COUPON_DEDUCTION: 'growth_rewardAmountDeduction',
  CRYPTO_CURRENCY: 'growth_rewardAmountCrypto',
  COUPON_AC_REGISTRATION: 'growth_rewardAmountAcRegistration',
};

const BUTTON_LABELS: Readonly<Record<TaskState, string>> = {
  open: 'growth_statusGoComplete',
  upcoming: 'growth_statusNotStarted',
  toClaim: 'growth_taskClaim',
  claimed: 'growth_taskClaimed',
  expired: 'growth_taskExpired',
};

/**
 * Null is an unknown amount and must not look like zero.
 */
const formatAmount = (amount: string | null) =>
  amount === null ? '--' : formatDecimal(amount, undefined, { trimZeros: true });

/**
 * The lookup can give undefined although its type says string, hence the check. For a reward type
 * without a text the row shows just the gift icon.
 */
function rewardText({ rewardItemType, rewardAmount }: RewardTask): string {
  const key = REWARD_TEXTS[rewardItemType];
  return key ? l10nTranslate(key, { num: formatAmount(rewardAmount) }) : '';
}

/**
 * Only tasks of this subtype have a countdown or a notice about their end in the header.
 */
const LIMITED_TIME_TYPE = 2;

interface TaskRowProps {
  readonly task: RewardTask;
  /**
   * If undefined, the button of a task with a reward to claim does nothing.
   */
  readonly onClaim: (() => void) | undefined;
  /**
   * Leads to the page where the task can be done. Also called for tasks whose reward has been
   * claimed.
   */
  readonly onStart: () => void;
}

export function TaskRow({ task, onClaim, onStart }: TaskRowProps) {
  const t = useText();
  const now = useServerTime();
  const isBusy = useIsSending(rewardActionKey(task.id));
  const state = taskState(task, now);
  const progress = toDecimalOrZero(task.currentThreshold);
  const threshold = toDecimalOrZero(task.threshold);
  // Before the start the countdown runs to the start, afterwards to the end. If the time is null
  // there is no countdown.
  const countdownEnd = parseTaskTime(state === 'upcoming' ? task.taskStartTime : task.taskEndTime);
  const isCounting = countdownEnd !== null && countdownEnd > now;
  // Upcoming and expired tasks have no entry, so their button shows the state but has no action.
  const actions: Partial<Record<TaskState, (() => void) | undefined>> = {
    open: onStart,
    toClaim: onClaim,
    claimed: onStart,
  };
  // An upcoming task that isn't counting shows nothing beside its name, as the other text says
  // that the activity has ended. The bar gets a fraction, such as 0.25 for 3 of 12. The check for
  // a threshold above 0 prevents a division by zero, and the bar stays empty then.
  return (
    <article className="space-y-2.5 border-b py-4 last:border-0">
      <header className="flex flex-wrap items-center justify-between gap-x-3 gap-y-1">
        <h3 className="font-medium text-14">{task.taskName || '--'}</h3>
        {task.taskSubType === LIMITED_TIME_TYPE && (isCounting || state !== 'upcoming') && (
          <span className="text-12 text-secondary">
            {isCounting ? (
              <Countdown until={countdownEnd} now={serverNowMs} />
            ) : (
              t('growth_statusActivityEnded')
            )}
          </span>
        )}
      </header>
      <ProgressBar value={threshold.gt(0) ? Number(progress.div(threshold)) : 0} />
      <p dir="ltr" className="text-12 text-secondary tabular-nums">
        <span className="font-medium text-primary">{formatAmount(task.currentThreshold)}</span>
        {` / ${formatAmount(task.threshold)}`}
      </p>
      <footer className="flex items-center gap-2">
        <Icon icon={Gift} size={20} className="text-warning" />
        <span className="min-w-0 flex-1 font-medium text-14">{rewardText(task)}</span>
        <Button
          size="small"
          fit="loose"
          kind={state === 'toClaim' ? 'accent' : 'tonal'}
          label={t(BUTTON_LABELS[state])}
          loading={isBusy}
          onClick={actions[state]}
        />
      </footer>
    </article>
  );
}
