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

interface Unwanted {
  readonly id: string;
  readonly name: string;
  /** Address, or the UID, email address or phone number of another user. */
  readonly account: ReactNode;
}

/**
 * Names the entries to delete, as the list may have moved and the user may have tapped the wrong
 * one.
 */
const askFirst = (unwanted: readonly Unwanted[]) =>
  confirm({
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
    message: l10nTranslate('assets_addressDeleteAlert'),
    content: (
      <div className="space-y-3 text-center">
        <p>{l10nTranslate('assets_addressDeleteAlert')}</p>
        {unwanted.map(({ id, name, account }) => (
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
async function forget(change: Action<unknown>, verification?: Verification): Promise<boolean> {
  const placed = l10nTranslate('assets_dwDeleteSuccess');
  const outcome = await sendAndShowOutcome({ ...change, verification }, { placed });
  return outcome?.kind === 'placed';
}

/**
 * Deletes the addresses once the user has confirmed it. Saved addresses also require verification.
 * Returns whether they were deleted.
 */
export async function deleteAddresses(addresses: readonly KnownAddress[]): Promise<boolean> {
  const [first] = addresses;
  const unwanted = addresses.map(({ id, remark, address }) => ({
    id,
    name: remark,
    account: <AddressText text={address} />,
  }));
  if (!first || !(await askFirst(unwanted))) return false;
  if (first.isRecent) return forget(deleteRecentAddressAction(first));
  return forget(deleteAddressesAction(addresses), verifyForAction('deleteWithdrawAddress'));
}

const forgetNow = (payee: KnownPayee): Promise<boolean> => {
  if (payee.isRecent) return forget(deleteRecentPayeeAction(payee));
  return forget(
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
  const unwanted = { id, name: remark || nickname, account };
  return (await askFirst([unwanted])) === true && forgetNow(payee);
}

/**
 * Tells the user that this account now belongs to someone else and can't be paid, and offers to
 * delete the entry. Returns whether it was deleted.
 */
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
