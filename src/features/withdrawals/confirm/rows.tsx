import { Copy } from 'lucide-react';
import { networkName } from '@/data/networks';
import { useText } from '@/texts';
import { copyAndConfirm } from '@/ui-kit/copyAndConfirm';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { Tag } from '@/ui-kit/Tag/Tag';
import { AddressText, CONTACT_TEXTS } from '@/views/addressBook';
import type { AddressWithdrawal, UserPayment } from '../Withdrawal';

interface CopiedRowProps {
  label: string;
  value: string;
}

/** What has to be compared to the last sign stands in full, below its name. */
export function CopiedRow({ label, value }: CopiedRowProps) {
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
  /** Nothing can be sent on its network now. */
  isClosed: boolean;
}

export function AddressRows({ withdrawal, isClosed }: AddressRowsProps) {
  const t = useText();
  const { network, address, memo } = withdrawal;
  const { name, standard } = networkName(network);
  return (
    <>
      <LabelFigure
        wraps
        label={t('assets_depositTransferNetwork')}
        value={[name, standard].filter(Boolean).join(' ')}
        trailing={isClosed && <Tag tone="warning">{t('assets_dwNotWithdraw')}</Tag>}
      />
      <CopiedRow label={t('assets_dwWithdrawAddress')} value={address} />
      {memo && <CopiedRow label={t('assets_dwAddressTagItemTitle')} value={memo} />}
    </>
  );
}

export function PayeeRows({ payment }: { payment: UserPayment }) {
  const t = useText();
  const { contact, remark } = payment;
  const named = [contact.dialCode, contact.account].filter(Boolean).join(' ');
  return (
    <>
      <LabelFigure label={t('assets_accountType')} value={t(CONTACT_TEXTS[contact.kind].name)} />
      <LabelFigure wraps label={t('assets_payee')} value={named} />
      <LabelFigure wraps label={t('common_remark')} value={remark} />
    </>
  );
}
