import { TriangleAlert } from 'lucide-react';
import type { ReactNode } from 'react';
import {
  deleteAddressesAction,
  deletePayeeAction,
  deleteRecentAddressAction,
  deleteRecentPayeeAction,
  fullAccountName,
  type KnownAddress,
  type KnownPayee,
} from '@/data/addressBook';
import type { Action } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { verifyForAction } from '../security/verification';
import { sendAndShowOutcome, type Verification } from '../sending';
import { AddressText } from './AddressText';

interface EntryToDelete {
  readonly id: string;
  readonly name: string;
  /** Address, or the UID, email address or phone number of another user. */
  readonly account: ReactNode;
}

/**
 * Names the entries to delete, as the list may have moved and the user may have tapped the wrong
 * one.
 */
const confirmDeletion = (entries: readonly EntryToDelete[]) =>
  confirm({
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
    message: l10nTranslate('assets_addressDeleteAlert'),
    content: (
      <div className="space-y-3 text-center">
        <p>{l10nTranslate('assets_addressDeleteAlert')}</p>
        {entries.map(({ id, name, account }) => (
          <div key={id}>
            {account}
            {name && <bdi className="wrap-anywhere text-12 text-secondary">{name}</bdi>}
          </div>
        ))}
      </div>
    ),
    confirmText: l10nTranslate('assets_confirm'),
    cancelText: l10nTranslate('assets_cancel'),
    buttonLayout: 'horizontal',
  });

/** Returns whether the entries were deleted. */
async function sendDeletion(
  action: Action<unknown>,
  verification?: Verification,
): Promise<boolean> {
  const placed = l10nTranslate('assets_dwDeleteSuccess');
  const outcome = await sendAndShowOutcome({ ...action, verification }, { placed });
  return outcome?.kind === 'placed';
}

/**
 * Deletes the addresses once the user has confirmed it. Saved addresses also require verification.
 * Returns whether they were deleted.
 */
export async function deleteAddresses(addresses: readonly KnownAddress[]): Promise<boolean> {
  const [first] = addresses;
  const entries = addresses.map(({ id, remark, address }) => ({
    id,
    name: remark,
    account: <AddressText text={address} />,
  }));
  if (!first || !(await confirmDeletion(entries))) return false;
  // Recent addresses can be deleted only one at a time.
  if (first.isRecent) return sendDeletion(deleteRecentAddressAction(first));
  return sendDeletion(deleteAddressesAction(addresses), verifyForAction('deleteWithdrawAddress'));
}

const sendPayeeDeletion = (payee: KnownPayee): Promise<boolean> => {
  if (payee.isRecent) return sendDeletion(deleteRecentPayeeAction(payee));
  return sendDeletion(
    deletePayeeAction(payee),
    payee.hasChanged ? undefined : verifyForAction('deleteWithdrawAddress'),
  );
};

export async function deletePayee(payee: KnownPayee): Promise<boolean> {
  const { id, remark, nickname } = payee;
  const account = (
    <bdi dir="ltr" className="wrap-anywhere block">
      {fullAccountName(payee)}
    </bdi>
  );
  const entry = { id, name: remark || nickname, account };
  return (await confirmDeletion([entry])) === true && sendPayeeDeletion(payee);
}

/**
 * Tells the user that this account now belongs to someone else and can't be paid, and offers to
 * delete the entry. Returns whether it was deleted.
 */
export async function warnOfChangedPayee(payee: KnownPayee): Promise<boolean> {
  const isDeletionConfirmed = await confirm({
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
    message: l10nTranslate('assets_payeeInformationHasChange'),
    confirmText: l10nTranslate('assets_dwDeleteAddress'),
    cancelText: l10nTranslate('assets_gotIt'),
    buttonLayout: 'horizontal',
  });
  return isDeletionConfirmed === true && sendPayeeDeletion(payee);
}
