import { Copy } from 'lucide-react';
import { splitNetworkName } from '@/data/networks';
import { useText } from '@/texts';
import { copyAndConfirm } from '@/ui-kit/copyAndConfirm';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { Tag } from '@/ui-kit/Tag/Tag';
import { AddressText, CONTACT_TEXTS } from '@/views/addressBook';
import type { AddressWithdrawal, UserPayment } from '../Withdrawal';

interface CopyableRowProps {
  label: string;
  value: string;
}

/**
 * Row for a value that the user has to compare, such as an address or a memo. Always shows all
 * characters.
 */
export function CopyableRow({ label, value }: CopyableRowProps) {
  const t = useText();
  return (
    <div className="flex items-center gap-3">
      <div className="min-w-0 flex-1">
        <div className="mb-1 text-12 text-secondary">{label}</div>
        <AddressText text={value} />
      </div>
      <IconButton
        icon={Copy}
        size="small"
        label={`${label}, ${t('assets_copy')}`}
        onClick={() => copyAndConfirm(value)}
        className="text-secondary"
      />
    </div>
  );
}

interface AddressRowsProps {
  withdrawal: AddressWithdrawal;
  /** Whether withdrawals on this network are paused. */
  isClosed: boolean;
}

export function AddressRows({ withdrawal, isClosed }: AddressRowsProps) {
  const t = useText();
  const { network, address, memo } = withdrawal;
  const { name, standard } = splitNetworkName(network);
  return (
    <>
      <LabelledValue
        wraps
        label={t('assets_depositTransferNetwork')}
        value={[name, standard].filter(Boolean).join(' ')}
        trailing={isClosed && <Tag tone="warning">{t('assets_dwNotWithdraw')}</Tag>}
      />
      <CopyableRow label={t('assets_dwWithdrawAddress')} value={address} />
      {memo && <CopyableRow label={t('assets_dwAddressTagItemTitle')} value={memo} />}
    </>
  );
}

export function PayeeRows({ payment }: { payment: UserPayment }) {
  const t = useText();
  const { contact, remark } = payment;
  const accountName = [contact.dialCode, contact.account].filter(Boolean).join(' ');
  return (
    <>
      <LabelledValue label={t('assets_accountType')} value={t(CONTACT_TEXTS[contact.kind].name)} />
      <LabelledValue wraps label={t('assets_payee')} value={accountName} />
      <LabelledValue wraps label={t('common_remark')} value={remark} />
    </>
  );
}
