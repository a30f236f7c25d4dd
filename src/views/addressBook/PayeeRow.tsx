/*
 * Shows a saved or recent payee in the generic address book row, with an avatar, a title and the
 * account below it.
 */
import { fullAccountName, type KnownPayee } from '@/data/addressBook';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { AddressBookRow } from './AddressRow';
import { CONTACT_TEXTS } from './ContactField';
import { TrustMark } from './trust';

interface PayeeRowProps {
  payee: KnownPayee;
  onClick?: () => void;
  /**
   * Required, but passed on only if the payee has an `id`; otherwise the row has no menu.
   */
  onEdit: () => void;
  onDelete: () => void;
}

export function PayeeRow({ payee, onEdit, onDelete, ...row }: PayeeRowProps) {
  const t = useText();
  const { nickname, remark, avatarUrl, isTrusted, kind } = payee;
  // The title prefers the remark: "Mum" with nickname "Ann" gives "Mum (Ann)", either one alone is
  // shown as it is, and neither gives "--".
  return (
    <AddressBookRow
      {...row}
      {...(payee.id && { onEdit, onDelete })}
      leading={<Avatar source={avatarUrl} name={nickname || '?'} />}
    >
      <span className="flex flex-wrap items-center gap-x-2 gap-y-1 font-medium text-14">
        <bdi className="wrap-anywhere line-clamp-2">
          {remark && nickname ? `${remark} (${nickname})` : remark || nickname || '--'}
        </bdi>
        {isTrusted && <TrustMark />}
      </span>
      <span className="wrap-anywhere mt-1 line-clamp-2 text-12 text-secondary">
        <bdi dir="ltr">{fullAccountName(payee)}</bdi> ({t(CONTACT_TEXTS[kind].name)})
      </span>
    </AddressBookRow>
  );
}
