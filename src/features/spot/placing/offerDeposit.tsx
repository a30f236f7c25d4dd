import { TriangleAlert } from 'lucide-react';
import { integer, optional, record } from '@/lib/read';
import { withinTime } from '@/lib/withinTime';
import { dataOrThrow, post, RequestError, reasonOf } from '@/net/http';
import { currentSession, isCurrent, refreshSignedInUser } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { openDeposit } from '@/views/deposits';

/** To who has too little of a coin for his order. */
export async function offerDeposit(coin: string) {
  const agreed = await confirm({
    title: l10nTranslate('trade_insufficientBalance1'),
    message: l10nTranslate('trade_insufficientBalanceTips'),
    confirmText: l10nTranslate('trade_deposit'),
    cancelText: l10nTranslate('trade_cancel'),
  });
  if (agreed && (await mayDeposit())) openDeposit(coin);
}

const PATIENCE_MS = 3000;

/** Whether this account may deposit. If not, the user has heard why. */
async function mayDeposit(): Promise<boolean> {
  const session = currentSession();
  const answer = await whileLoading(
    withinTime(fetchObstacle(), PATIENCE_MS).then(
      (obstacle) => ({ obstacle }),
      (error) => ({ failure: error instanceof RequestError ? reasonOf(error) : undefined }),
    ),
  );
  if (!isCurrent(session)) return false;
  if ('failure' in answer) {
    // What takes too long the exchange says once more, in place of an address.
    if (answer.failure === undefined) return true;
    showToast(answer.failure);
    return false;
  }
  if (answer.obstacle === null) return true;
  const [message, confirmText] = OBSTACLE_TEXTS[answer.obstacle];
  await confirm({
    message: l10nTranslate(message),
    confirmText: l10nTranslate(confirmText),
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
  });
  return false;
}

/** What the user is told, and the button below. */
const OBSTACLE_TEXTS = {
  notOpen: ['assets_canNotDeposit', 'assets_cancel'],
  subAccount: ['assets_subAccountDepositDisabled', 'assets_iKnow'],
} as const;

const SUB_ACCOUNT = 2;
const OPEN = 2;

const readEquity = record({ depositStatus: optional(integer) });

const mayDepositAsSub = () => currentSession().user?.subUserDepositOpen === OPEN;

/** Null when nothing is in the way. Throws while nobody knows. */
async function fetchObstacle(): Promise<keyof typeof OBSTACLE_TEXTS | null> {
  if (currentSession().user?.isSub === SUB_ACCOUNT) {
    // Its owner may have allowed it since.
    if (!mayDepositAsSub()) dataOrThrow(await refreshSignedInUser());
    return mayDepositAsSub() ? null : 'subAccount';
  }
  const equity = await post('/spot/api/sumsub/get_equity', { body: {}, read: readEquity });
  return dataOrThrow(equity).depositStatus === OPEN ? null : 'notOpen';
}
