import { UserRoundCheck } from 'lucide-react';
import { useRef } from 'react';
import { checkNewPassword } from '@/data/auth';
import { l10nTranslate, useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { useLatest } from '@/ui-kit/hooks/useLatest';
import { Icon } from '@/ui-kit/Icon';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { NewPasswordField } from '@/views/auth';
import { type Account, addressOf, emptyAccount, isComplete } from '../account/Account';
import { AccountFields } from '../account/AccountFields';
import { useFirstDialCode, useRegistered } from '../account/accountHelp';
import { Agreement } from './Agreement';
import { InvitationCodeField } from './InvitationCodeField';

export interface RegistrationEntries {
  readonly account: Account;
  readonly password: string;
  readonly invitationCode: string;
  readonly agreed: boolean;
}

interface RegistrationFormProps {
  readonly entries: RegistrationEntries;
  readonly onChange: (entries: RegistrationEntries) => void;
  readonly onSubmit: () => Promise<void>;
  /** The user has this account already and would rather sign in. */
  readonly onSignIn: (account: Account) => void;
  readonly onSuggestionsChange: (shown: boolean) => void;
}

/** The first step of a registration. */
export function RegistrationForm({
  entries,
  onChange,
  onSubmit,
  onSignIn,
  onSuggestionsChange,
}: RegistrationFormProps) {
  const t = useText();
  const { account, password, invitationCode, agreed } = entries;
  const change = (changed: Partial<RegistrationEntries>) => onChange({ ...entries, ...changed });
  const { known, check } = useRegistered(account);
  useFirstDialCode((countryCode) => {
    if (!account.countryCode) change({ account: { ...account, countryCode } });
  });

  const address = addressOf(account);
  const latest = useLatest(address);
  const comparing = useRef<{ readonly of: string; readonly answer: Promise<boolean> }>(null);
  async function compare() {
    if (known) return true;
    const exists = (await check()) === true;
    // An address that has been corrected meanwhile is no question any more.
    if (exists && latest.current === address && (await offerSignIn())) onSignIn(account);
    return exists;
  }
  /** A tap on the button leaves the field too, and waits for the same answer. */
  function isTaken() {
    if (comparing.current?.of === address) return comparing.current.answer;
    const begun = { of: address, answer: compare() };
    comparing.current = begun;
    return begun.answer.finally(() => {
      if (comparing.current === begun) comparing.current = null;
    });
  }
  const { isBusy, run } = useBusy();
  /** Whoever has been told that the account exists, and goes on, leaves the last word to the exchange. */
  async function submit() {
    const isHere = watchPlace();
    if (!known && (await isTaken())) return;
    // Who has left gets no answer, which doesn't say that the account is new.
    if (isHere()) await onSubmit();
  }

  const isReady = isComplete(account) && checkNewPassword(password).valid && agreed;
  return (
    <form
      onSubmit={(event) => {
        event.preventDefault();
        void run(submit);
      }}
    >
      <AccountFields
        account={account}
        onChange={(changed) => change({ account: changed })}
        onTabChange={(accountType) => {
          const { countryCode } = account;
          change({ account: { ...emptyAccount(accountType), countryCode }, password: '' });
        }}
        saysHow
        isBegun={password !== ''}
        problem={known ? t('authentication_registerAccountExist') : undefined}
        onLeave={isTaken}
        onSuggestionsChange={onSuggestionsChange}
      />
      <div className="mt-3">
        <NewPasswordField
          label={t('authentication_registerPwdPlaceholder')}
          value={password}
          onChange={(typed) => change({ password: typed })}
        />
      </div>
      <div className="mt-3">
        <InvitationCodeField
          value={invitationCode}
          onChange={(code) => change({ invitationCode: code })}
        />
      </div>
      <Agreement agreed={agreed} onChange={(now) => change({ agreed: now })} />
      <Button
        type="submit"
        label={t('authentication_register')}
        disabled={!isReady}
        loading={isBusy}
        className="mt-3"
      />
    </form>
  );
}

/** Says that an account exists already; answers whether the user would rather sign in to it. */
const offerSignIn = async (): Promise<boolean> =>
  (await confirm({
    title: l10nTranslate('authentication_accountExistsTitle'),
    message: l10nTranslate('authentication_accountExistsContents'),
    image: <Icon icon={UserRoundCheck} size={60} className="text-accent" />,
    confirmText: l10nTranslate('authentication_login'),
    cancelText: l10nTranslate('authentication_userCancel'),
    buttonLayout: 'horizontal',
  })) === true;
