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

const REWARDS: Readonly<Record<string, string>> = {
  RAFFLE_TICKET: 'growth_rewardAmountTicket',
  LUCK_COIN: 'growth_rewardAmountLuckCoin',
  COUPON_TRIAL_FUNDS: 'growth_rewardAmountTrialFunds',
  COUPON_DEDUCTION: 'growth_rewardAmountDeduction',
  CRYPTO_CURRENCY: 'growth_rewardAmountCrypto',
  COUPON_AC_REGISTRATION: 'growth_rewardAmountAcRegistration',
};

const ACTIONS: Readonly<Record<TaskState, string>> = {
  open: 'growth_statusGoComplete',
  toCome: 'growth_statusNotStarted',
  toClaim: 'growth_taskClaim',
  claimed: 'growth_taskClaimed',
  expired: 'growth_taskExpired',
};

const plain = (amount: string | null) =>
  amount === null ? '--' : formatDecimal(amount, undefined, { trimZeros: true });

function rewardText({ rewardItemType, rewardAmount }: RewardTask): string {
  const key = REWARDS[rewardItemType];
  return key ? l10nTranslate(key, { num: plain(rewardAmount) }) : '';
}

const LIMITED = 2;

interface TaskRowProps {
  readonly task: RewardTask;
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
  const reached = toDecimalOrZero(task.currentThreshold);
  const wanted = toDecimalOrZero(task.threshold);
  const until = parseTaskTime(state === 'toCome' ? task.taskStartTime : task.taskEndTime);
  const isCounting = until !== null && until > now;
  const actions: Partial<Record<TaskState, (() => void) | undefined>> = {
    open: onStart,
    toClaim: onClaim,
    claimed: onStart,
  };
  return (
    <article className="space-y-2.5 border-b py-4 last:border-0">
      <header className="flex flex-wrap items-center justify-between gap-x-3 gap-y-1">
        <h3 className="font-medium text-14">{task.taskName || '--'}</h3>
        {task.taskSubType === LIMITED && (isCounting || state !== 'toCome') && (
          <span className="text-12 text-secondary">
            {isCounting ? (
              <Countdown until={until} now={serverNowMs} />
            ) : (
              t('growth_statusActivityEnded')
            )}
          </span>
        )}
      </header>
      <ProgressBar value={wanted.gt(0) ? Number(reached.div(wanted)) : 0} />
      <p dir="ltr" className="text-12 text-secondary tabular-nums">
        <span className="font-medium text-primary">{plain(task.currentThreshold)}</span>
        {` / ${plain(task.threshold)}`}
      </p>
      <footer className="flex items-center gap-2">
        <Icon icon={Gift} size={20} className="text-warning" />
        <span className="min-w-0 flex-1 font-medium text-14">{rewardText(task)}</span>
        <Button
          size="small"
          fit="loose"
          kind={state === 'toClaim' ? 'accent' : 'tonal'}
          label={t(ACTIONS[state])}
          loading={isBusy}
          onClick={actions[state]}
        />
      </footer>
    </article>
  );
}
