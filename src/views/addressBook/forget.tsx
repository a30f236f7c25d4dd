import { TriangleAlert } from 'lucide-react';
import type { ReactNode } from 'react';
import {
  deletingAddresses,
  deletingPayee,
  deletingRecentAddress,
  deletingRecentPayee,
  type KnownAddress,
  type KnownPayee,
  namedPayee,
} from '@/data/addressBook';
import type { Action } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { proveFor } from '../security/verification';
import { type Proof, sendAndTell } from '../sending';
import { AddressText } from './AddressText';

interface Unwanted {
  readonly id: string;
  readonly name: string;
  /** An address, or how the exchange knows the user. */
  readonly account: ReactNode;
}

/** Says what is deleted: in a list another one may have moved under the finger. */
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

/** True when they are gone. */
async function forget(change: Action<unknown>, proof?: Proof): Promise<boolean> {
  const placed = l10nTranslate('assets_dwDeleteSuccess');
  const outcome = await sendAndTell({ ...change, proof }, { placed });
  return outcome?.kind === 'placed';
}

/** Deletes them, if the user says so and, for saved ones, proves who they are. True when they are gone. */
export async function forgetAddresses(addresses: readonly KnownAddress[]): Promise<boolean> {
  const [first] = addresses;
  const unwanted = addresses.map(({ id, remark, address }) => ({
    id,
    name: remark,
    account: <AddressText text={address} />,
  }));
  if (!first || !(await askFirst(unwanted))) return false;
  if (first.isRecent) return forget(deletingRecentAddress(first));
  return forget(deletingAddresses(addresses), proveFor('deleteWithdrawAddress'));
}

const forgetNow = (payee: KnownPayee): Promise<boolean> => {
  if (payee.isRecent) return forget(deletingRecentPayee(payee));
  return forget(
    deletingPayee(payee),
    payee.hasChanged ? undefined : proveFor('deleteWithdrawAddress'),
  );
};

export async function forgetPayee(payee: KnownPayee): Promise<boolean> {
  const { id, remark, nickname } = payee;
  const account = (
    <bdi dir="ltr" className="wrap-anywhere block">
      {namedPayee(payee)}
    </bdi>
  );
  const unwanted = { id, name: remark || nickname, account };
  return (await askFirst([unwanted])) === true && forgetNow(payee);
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
