import { useState } from 'react';
import { checkEmail, checkPhoneNumber } from '@/data/auth';
import { useText } from '@/texts';
import { EmailField } from '@/ui-kit/EmailField/EmailField';
import { useErrorAfterTyping } from '@/ui-kit/hooks/useErrorAfterTyping';
import { PhoneField } from '@/ui-kit/PhoneField/PhoneField';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { chooseDialCode } from '@/views/countries';
import type { Account } from './Account';

interface AccountFieldsProps {
  readonly account: Account;
  readonly onChange: (account: Account) => void;
  readonly onTabChange: (accountType: Account['accountType']) => void;
  /**
   * Whether errors say that the input isn't a valid email address or phone number. Otherwise they
   * ask the user to enter a valid one.
   */
  readonly reportsWrongFormat?: boolean;
  /**
   * Whether other fields of the form are filled in. A missing dial code is then reported even
   * before a number is typed.
   */
  readonly hasOtherInput?: boolean;
  /** Error about the account itself, such as that it isn't registered. */
  readonly problem?: string | undefined;
  /** Called when the field loses the focus. */
  readonly onBlur?: () => void;
  readonly onSuggestionsChange?: (areVisible: boolean) => void;
}

/** Input for an email address or a phone number, with a tab for each. */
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
          <AccountEmailField account={account} {...field} />
        ) : (
          <AccountPhoneField account={account} {...field} />
        )}
      </div>
    </>
  );
}

type FieldProps = Omit<AccountFieldsProps, 'onTabChange'>;

function AccountEmailField({
  account,
  onChange,
  reportsWrongFormat,
  problem,
  onBlur,
  ...field
}: FieldProps) {
  const { onSuggestionsChange } = field;
  const t = useText();
  const { email } = account;
  const [hasSuggestions, setHasSuggestions] = useState(false);
  const { message } = checkEmail(email);
  const formatError =
    message && !reportsWrongFormat ? t('authentication_enterValidEmail') : message;
  const error = useErrorAfterTyping(hasSuggestions ? '' : formatError, email);
  return (
    <EmailField
      size="extraLarge"
      name="email"
      autoComplete="username"
      placeholder={t('authentication_enterEmail')}
      value={email}
      onChange={(text) => onChange({ ...account, email: text.trim() })}
      error={error || problem}
      onBlur={onBlur}
      onSuggestionsChange={(areVisible) => {
        setHasSuggestions(areVisible);
        onSuggestionsChange?.(areVisible);
      }}
    />
  );
}

function AccountPhoneField({
  account,
  onChange,
  reportsWrongFormat,
  hasOtherInput,
  problem,
  onBlur,
}: FieldProps) {
  const t = useText();
  const { mobile, countryCode } = account;
  /**
   * Countries can share a dial code. Remembers the chosen country, to mark it when the list opens
   * again.
   */
  const [country, setCountry] = useState({ code: '', dialCode: '' });

  const { message } = checkPhoneNumber(mobile);
  const formatError =
    message && !reportsWrongFormat ? t('authentication_enterValidPhone') : message;
  const lacksDialCode = !countryCode && (mobile !== '' || hasOtherInput);
  const error = useErrorAfterTyping(
    lacksDialCode ? t('authentication_selectCountryCode') : formatError,
    mobile,
  );

  async function changeDialCode() {
    const selected = await chooseDialCode(
      country.dialCode === countryCode ? country.code : countryCode,
    );
    if (!selected) return;
    setCountry(selected);
    onChange({ ...account, countryCode: selected.dialCode });
  }

  return (
    <PhoneField
      size="extraLarge"
      name="phone"
      placeholder={t('authentication_inputPhone')}
      value={mobile}
      onChange={(text) => onChange({ ...account, mobile: text })}
      dialCode={countryCode}
      onDialCodeClick={changeDialCode}
      error={error || problem}
      onBlur={onBlur}
    />
  );
}
