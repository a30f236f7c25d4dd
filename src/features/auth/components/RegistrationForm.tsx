/*
 * Renders the registration form without keeping the entries itself: each edit goes to the parent
 * as a complete new `RegistrationEntries`, and comes back through the props. Leaving the account
 * fields checks whether the account exists and, if so, offers to sign in instead. The same
 * knowledge disables the submit button.
 */
import { checkNewPassword } from '@/data/fieldChecks';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { type Account, emptyAccount, isComplete } from '../Account';
import { AccountFields } from './AccountFields';
import { Agreement } from './Agreement';
import { InvitationCodeField } from './InvitationCodeField';
import { NewPasswordField } from './NewPasswordField';
import { offerSignIn } from './offerSignIn';
import { useFirstDialCode } from './useFirstDialCode';
import { useRegistered } from './useRegistered';

export interface RegistrationEntries {
  readonly account: Account;
  readonly password: string;
  readonly invitationCode: string;
  readonly agreed: boolean;
}

interface RegistrationFormProps {
  readonly entries: RegistrationEntries;
  readonly onChange: (entries: RegistrationEntries) => void;
  readonly onSubmit: () => void;
  readonly isBusy: boolean;
  /** The user has this account already and would rather sign in. */
  readonly onSignIn: (account: Account) => void;
  readonly onSuggestionsChange: (shown: boolean) => void;
}

/** The first step of a registration. */
export function RegistrationForm({
  entries,
  onChange,
  onSubmit,
  isBusy,
  onSignIn,
  onSuggestionsChange,
}: RegistrationFormProps) {
  const t = useText();
  const { account, password, invitationCode, agreed } = entries;
  // Merges into the entries of the current render, so a second call in the same event would undo
  // the first. Fields that change together belong in one call.
  const change = (changed: Partial<RegistrationEntries>) => onChange({ ...entries, ...changed });
  const { known, check } = useRegistered(account);
  useFirstDialCode((countryCode) => {
    // The dial code arrives some time after the form has opened, so it only fills an empty field
    // and never replaces a code already there.
    if (!account.countryCode) change({ account: { ...account, countryCode } });
  });

  async function compare() {
    // Asks only if the check says that the account exists; the form stays as it is if the user
    // declines.
    if ((await check()) && (await offerSignIn())) onSignIn(account);
  }

  // An undecided check does not block the button; only a confirmed existing account does.
  const isReady =
    isComplete(account) && checkNewPassword(password).valid && agreed && known !== true;
  return (
    <form
      onSubmit={(event) => {
        // Keeps the browser from submitting the form itself, which would reload the page.
        event.preventDefault();
        onSubmit();
      }}
    >
      <AccountFields
        account={account}
        onChange={(changed) => change({ account: changed })}
        onTabChange={(accountType) => {
          // Switching from phone to email and back clears the number and the password, but a
          // chosen code such as +960 stays.
          const { countryCode } = account;
          change({ account: { ...emptyAccount(accountType), countryCode }, password: '' });
        }}
        problem={known ? t('authentication_registerAccountExist') : undefined}
        onLeave={compare}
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
