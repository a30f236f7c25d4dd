import { TriangleAlert } from 'lucide-react';
import { type DepositObstacle, fetchDepositObstacle } from '@/data/deposits';
import { withinTime } from '@/lib/withinTime';
import { push } from '@/navigation';
import { RequestError, reasonOf } from '@/net/http';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { showToast } from '@/ui-kit/Toast/showToast';

/** The keys of what the user is told. */
export const OBSTACLE_TEXTS: Readonly<Record<DepositObstacle, string>> = {
  notOpen: 'assets_canNotDeposit',
  subAccount: 'assets_subAccountDepositDisabled',
};

const PATIENCE_MS = 3000;

/** Whether this account may deposit. If not, the user has heard why. */
async function mayDeposit(): Promise<boolean> {
  const session = currentSession();
  const answer = await whileLoading(
    withinTime(fetchDepositObstacle(), PATIENCE_MS).then(
      (obstacle) => ({ obstacle }),
      (error) => ({ failure: error instanceof RequestError ? reasonOf(error) : undefined }),
    ),
  );
  if (!isCurrent(session)) return false;
  if ('failure' in answer) {
    // What takes too long the page finds out, too.
    if (answer.failure === undefined) return true;
    showToast(answer.failure);
    return false;
  }
  if (answer.obstacle === null) return true;
  await confirm({
    message: l10nTranslate(OBSTACLE_TEXTS[answer.obstacle]),
    confirmText: l10nTranslate(answer.obstacle === 'notOpen' ? 'assets_cancel' : 'assets_iKnow'),
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
  });
  return false;
}

/**
 * Goes to the deposit page of a coin, or says why this account can't deposit. Answers whether the
 * page is open.
 */
export async function openDeposit(coin: string, network?: string): Promise<boolean> {
  if (!(await mayDeposit())) return false;
  void push('/depositTabScreen', { coin, network: network ?? null });
  return true;
}
