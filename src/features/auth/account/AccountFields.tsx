import { useState } from 'react';
import { checkEmail, checkPhoneNumber } from '@/data/auth';
import { useText } from '@/texts';
import { EmailField } from '@/ui-kit/EmailField/EmailField';
import { useCalmError } from '@/ui-kit/hooks/useCalmError';
import { PhoneField } from '@/ui-kit/PhoneField/PhoneField';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { chooseDialCode } from '@/views/countries';
import type { Account } from './Account';

interface AccountFieldsProps {
  readonly account: Account;
  readonly onChange: (account: Account) => void;
  readonly onTabChange: (accountType: Account['accountType']) => void;
  /** Says what an address has to look like, to whoever may be new here. */
  readonly saysHow?: boolean;
  /** More of the form has been typed: a dial code is missed even without a number. */
  readonly isBegun?: boolean;
  /** What the exchange says about the account. */
  readonly problem?: string | undefined;
  /** The field has been left. */
  readonly onLeave?: () => void;
  readonly onSuggestionsChange?: (shown: boolean) => void;
}

/** Where an account is typed, by e-mail or by phone. */
export function AccountFields({ account, onTabChange, ...field }: AccountFieldsProps) {
  const t = useText();
  const tabs = [
    { value: 'email', label: t('authentication_email') },
    { value: 'mobile', label: t('authentication_phoneNumber') },
  ] as const;
  return (
    <>
      <TabRow
        size="small"
        className="px-0"
        tabs={tabs}
        value={account.accountType}
        onChange={onTabChange}
      />
      <div className="pt-4">
        {account.accountType === 'email' ? (
          <AddressField account={account} {...field} />
        ) : (
          <NumberField account={account} {...field} />
        )}
      </div>
    </>
  );
}

type FieldProps = Omit<AccountFieldsProps, 'onTabChange'>;

function AddressField({ account, onChange, saysHow, problem, onLeave, ...field }: FieldProps) {
  const { onSuggestionsChange } = field;
  const t = useText();
  const { email } = account;
  const [hasSuggestions, setHasSuggestions] = useState(false);
  const { message } = checkEmail(email);
  const mistake = message && !saysHow ? t('authentication_enterValidEmail') : message;
  const error = useCalmError(hasSuggestions ? '' : mistake, email);
  return (
    <EmailField
      size="extraLarge"
      name="email"
      autoComplete="username"
      placeholder={t('authentication_enterEmail')}
      value={email}
      onChange={(text) => onChange({ ...account, email: text.trim() })}
      error={error || problem}
      onBlur={onLeave}
      onSuggestionsChange={(shown) => {
        setHasSuggestions(shown);
        onSuggestionsChange?.(shown);
      }}
    />
  );
}

function NumberField({ account, onChange, saysHow, isBegun, problem, onLeave }: FieldProps) {
  const t = useText();
  const { mobile, countryCode } = account;
  /** Countries can share a dial code: the one that was chosen is marked again. */
  const [country, setCountry] = useState({ code: '', dialCode: '' });

  const { message } = checkPhoneNumber(mobile);
  const mistake = message && !saysHow ? t('authentication_enterValidPhone') : message;
  const lacksCode = !countryCode && (mobile !== '' || isBegun);
  const error = useCalmError(lacksCode ? t('authentication_selectCountryCode') : mistake, mobile);

  async function choose() {
    const chosen = await chooseDialCode(
      country.dialCode === countryCode ? country.code : countryCode,
    );
    if (!chosen) return;
    setCountry(chosen);
    onChange({ ...account, countryCode: chosen.dialCode });
  }

  return (
    <PhoneField
      size="extraLarge"
      name="phone"
      placeholder={t('authentication_inputPhone')}
      value={mobile}
      onChange={(text) => onChange({ ...account, mobile: text })}
      dialCode={countryCode}
      onDialCodeClick={choose}
      error={error || problem}
      onBlur={onLeave}
    />
  );
}
