import type { AddressCheckDetails } from '@/data/addressBook';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { TextField } from '@/ui-kit/TextField/TextField';
import { TrustSwitch } from '@/views/addressBook';
import type { SaveAddressChoices } from './sendWithdrawal';

const MAX_LABEL_LENGTH = 30;

export const INITIAL_SAVE_CHOICES: SaveAddressChoices = { save: null, trust: false, label: '' };

interface SaveAddressFieldsProps {
  checkDetails: AddressCheckDetails;
  choices: SaveAddressChoices;
  onChange: (choices: SaveAddressChoices) => void;
}

/**
 * Lets the user save the target in the address book, with a remark, and trust it, so that later
 * withdrawals need no verification.
 */
export function SaveAddressFields({ checkDetails, choices, onChange }: SaveAddressFieldsProps) {
  const t = useText();
  if (!checkDetails.showAddAddress) return null;
  const { save, trust, label } = choices;
  return (
    <Card className="divide-y px-4">
      <SwitchRow
        className=""
        title={t('assets_dwAddAddressToMyList')}
        checked={save === true}
        onChange={(next) => onChange({ ...choices, save: next, trust: next && trust })}
      />
      {save && (checkDetails.showAddressLabel || checkDetails.showAddressRemark) && (
        <TextField
          className="py-3"
          aria-label={t('common_remark')}
          placeholder={t('assets_dwPleaseAddRemarks')}
          value={label}
          onChange={(next) => onChange({ ...choices, label: next })}
          maxLength={MAX_LABEL_LENGTH}
        />
      )}
      {save && checkDetails.showTrustAddress && (
        <TrustSwitch
          title={t('assets_dwAddAddressVerifyFreeTips')}
          checked={trust}
          onChange={(next) => onChange({ ...choices, trust: next })}
        />
      )}
    </Card>
  );
}
