import { TriangleAlert } from 'lucide-react';
import {
  deletingAddresses,
  deletingPayee,
  deletingRecentAddress,
  deletingRecentPayee,
  type KnownAddress,
  type KnownPayee,
} from '@/data/addressBook';
import type { Action } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { proveFor } from '../security/verification';
import { type Proof, sendAndTell } from '../sending';

const askFirst = () =>
  confirm({
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
    message: l10nTranslate('assets_addressDeleteAlert'),
    confirmText: l10nTranslate('assets_confirm'),
    cancelText: l10nTranslate('assets_cancel'),
    buttonLayout: 'horizontal',
  });

/** True when they are gone. */
async function forget(change: Action<unknown>, proof?: Proof): Promise<boolean> {
  const placed = l10nTranslate('assets_dwDeleteSuccess');
  const outcome = await sendAndTell({ ...change, proof }, { placed, covers: !proof });
  return outcome?.kind === 'placed';
}

/** Deletes them, if the user says so and, for saved ones, proves who they are. True when they are gone. */
export async function forgetAddresses(addresses: readonly KnownAddress[]): Promise<boolean> {
  const [first] = addresses;
  if (!first || !(await askFirst())) return false;
  if (first.isRecent) return forget(deletingRecentAddress(first.id));
  const ids = addresses.map(({ id }) => id);
  return forget(deletingAddresses(ids), proveFor('deleteWithdrawAddress'));
}

const forgetNow = ({ id, isRecent, hasChanged }: KnownPayee): Promise<boolean> => {
  if (isRecent) return forget(deletingRecentPayee(id));
  return forget(deletingPayee(id), hasChanged ? undefined : proveFor('deleteWithdrawAddress'));
};

export async function forgetPayee(payee: KnownPayee): Promise<boolean> {
  return (await askFirst()) === true && forgetNow(payee);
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
  return isUnwanted === true && forgetNow(payee);
}
