import { TriangleAlert } from 'lucide-react';
import { integer, optional, record } from '@/lib/read';
import { push } from '@/navigation';
import { post } from '@/net/http';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { showToast } from '@/ui-kit/Toast/showToast';

const SUB_ACCOUNT = 2;
const OPEN = 2;

const readEquity = record({ depositStatus: optional(integer) });

const warn = (message: string, confirmText: string) =>
  confirm({
    message,
    confirmText,
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
  });

/** Whether this account may deposit. If not, the user has heard why. */
async function mayDeposit(): Promise<boolean> {
  const session = currentSession();
  if (session.user?.isSub === SUB_ACCOUNT) {
    if (session.user.subUserDepositOpen === OPEN) return true;
    await warn(l10nTranslate('assets_subAccountDepositDisabled'), l10nTranslate('assets_iKnow'));
    return false;
  }
  const { data, msg } = await whileLoading(
    post('/spot/api/sumsub/get_equity', { body: {}, read: readEquity }),
  );
  if (!isCurrent(session)) return false;
  if (data?.depositStatus === OPEN) return true;
  if (data) await warn(l10nTranslate('assets_canNotDeposit'), l10nTranslate('assets_cancel'));
  else showToast(msg);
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
