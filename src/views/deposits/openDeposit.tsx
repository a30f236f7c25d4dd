import { TriangleAlert } from 'lucide-react';
import { integer, optional, record } from '@/lib/read';
import { push } from '@/navigation';
import { post } from '@/net/http';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';

const SUB_ACCOUNT = 2;
const OPEN = 2;

const readEquity = record({ depositStatus: optional(integer) });

async function depositsAreOpen(): Promise<boolean> {
  const hideLoading = showLoading();
  const { data } = await post('/spot/api/sumsub/get_equity', { body: {}, read: readEquity });
  hideLoading();
  return data?.depositStatus === OPEN;
}

const warn = (message: string, confirmText: string) =>
  confirm({
    message,
    confirmText,
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
  });

/** Goes to the deposit page of a coin, or says why this account can't deposit. */
export async function openDeposit(coin: string): Promise<void> {
  const session = currentSession();
  if (session.user?.isSub === SUB_ACCOUNT) {
    if (session.user.subUserDepositOpen === OPEN) return void push('/depositHome', { coin });
    await warn(l10nTranslate('assets_subAccountDepositDisabled'), l10nTranslate('assets_iKnow'));
    return;
  }
  const areOpen = await depositsAreOpen();
  if (!isCurrent(session)) return;
  if (areOpen) return void push('/depositHome', { coin });
  await warn(l10nTranslate('assets_canNotDeposit'), l10nTranslate('assets_cancel'));
}
