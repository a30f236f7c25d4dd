import { TriangleAlert } from 'lucide-react';
import { integer, optional, record } from '@/lib/read';
import { withTimeout } from '@/lib/withTimeout';
import { dataOrThrow, failureMessageOf, post, RequestError } from '@/net/http';
import { currentSession, isCurrentSession, refreshSignedInUser } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';
import { openDepositPage } from '@/views/deposits';

/** Offers a deposit to a user who has too little of a coin for an order. */
export async function offerDeposit(coin: string) {
  const isConfirmed = await confirm({
    title: l10nTranslate('trade_insufficientBalance1'),
    message: l10nTranslate('trade_insufficientBalanceTips'),
    confirmText: l10nTranslate('trade_deposit'),
    cancelText: l10nTranslate('trade_cancel'),
  });
  if (isConfirmed && (await checkDepositAllowed())) openDepositPage(coin);
}

const CHECK_TIMEOUT_MS = 3000;

/** Returns whether this account can receive deposits. If not, shows the reason. */
async function checkDepositAllowed(): Promise<boolean> {
  const session = currentSession();
  const result = await blockPageWhile(
    withTimeout(fetchProblem(), CHECK_TIMEOUT_MS).then(
      (problem) => ({ problem }),
      (error) => ({ failure: error instanceof RequestError ? failureMessageOf(error) : undefined }),
    ),
  );
  if (!isCurrentSession(session)) return false;
  if ('failure' in result) {
    // After a timeout, the deposit page opens anyway. If deposits aren't allowed, the exchange
    // sends the reason there instead of an address.
    if (result.failure === undefined) return true;
    showToast(result.failure);
    return false;
  }
  if (result.problem === null) return true;
  const [message, confirmText] = PROBLEM_TEXTS[result.problem];
  await confirm({
    message: l10nTranslate(message),
    confirmText: l10nTranslate(confirmText),
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
  });
  return false;
}

/** Text keys of the message and of its button. */
const PROBLEM_TEXTS = {
  notOpen: ['assets_canNotDeposit', 'assets_cancel'],
  subAccount: ['assets_subAccountDepositDisabled', 'assets_iKnow'],
} as const;

const SUB_ACCOUNT = 2;
const OPEN = 2;

const readEquity = record({ depositStatus: optional(integer) });

const canSubAccountDeposit = () => currentSession().user?.subUserDepositOpen === OPEN;

/** Returns why the account can't receive deposits, or null if it can. Throws if that is unknown. */
async function fetchProblem(): Promise<keyof typeof PROBLEM_TEXTS | null> {
  if (currentSession().user?.isSub === SUB_ACCOUNT) {
    // The owner of the main account may have allowed deposits since the user's data was loaded.
    if (!canSubAccountDeposit()) dataOrThrow(await refreshSignedInUser());
    return canSubAccountDeposit() ? null : 'subAccount';
  }
  const equity = await post('/spot/api/sumsub/get_equity', { body: {}, read: readEquity });
  return dataOrThrow(equity).depositStatus === OPEN ? null : 'notOpen';
}
