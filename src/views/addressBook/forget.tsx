import { TriangleAlert } from 'lucide-react';
import {
  deleteRecentAddress,
  deleteRecentPayee,
  deleteSavedAddresses,
  deleteSavedPayee,
  type KnownAddress,
  type KnownPayee,
} from '@/data/addressBook';
import { type ApiResult, responseIsSuccess } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { verifyAction } from '../security/verification';

const askFirst = () =>
  confirm({
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
    message: l10nTranslate('assets_addressDeleteAlert'),
    confirmText: l10nTranslate('assets_confirm'),
    cancelText: l10nTranslate('assets_cancel'),
    buttonLayout: 'horizontal',
  });

async function withoutProof(request: Promise<ApiResult<unknown>>): Promise<boolean> {
  const result = await whileLoading(request);
  if (!responseIsSuccess(result))
    showToast(result.msg || l10nTranslate('assets_dwAddressDeleteFailed'));
  return responseIsSuccess(result);
}

function tell(isGone: boolean): boolean {
  if (isGone) showToast(l10nTranslate('assets_dwDeleteSuccess'), 'success');
  return isGone;
}

/** Deletes them, if the user says so and, for saved ones, proves who they are. True when they are gone. */
export async function forgetAddresses(addresses: readonly KnownAddress[]): Promise<boolean> {
  const [first] = addresses;
  if (!first || !(await askFirst())) return false;
  if (first.isRecent) return tell(await withoutProof(deleteRecentAddress(first.id)));
  const ids = addresses.map(({ id }) => id);
  const sent = await verifyAction('deleteWithdrawAddress', (proof) =>
    deleteSavedAddresses(ids, proof),
  );
  return tell(sent !== null);
}

const forgetNow = async (payee: KnownPayee): Promise<boolean> => {
  const { id, isRecent, hasChanged } = payee;
  if (isRecent) return withoutProof(deleteRecentPayee(id));
  if (hasChanged) return withoutProof(deleteSavedPayee(id));
  const sent = await verifyAction('deleteWithdrawAddress', (proof) => deleteSavedPayee(id, proof));
  return sent !== null;
};

export async function forgetPayee(payee: KnownPayee): Promise<boolean> {
  return (await askFirst()) === true && tell(await forgetNow(payee));
}

/** Whoever has this account now isn't the one who was saved: nobody is paid. True when it is deleted. */
export async function warnOfChangedPayee(payee: KnownPayee): Promise<boolean> {
  const isUnwanted = await confirm({
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
    message: l10nTranslate('assets_payeeInformationHasChange'),
    confirmText: l10nTranslate('assets_dwDeleteAddress'),
    cancelText: l10nTranslate('assets_gotIt'),
    buttonLayout: 'horizontal',
  });
  return isUnwanted === true && tell(await forgetNow(payee));
}
