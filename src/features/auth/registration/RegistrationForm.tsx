import { UserRoundCheck } from 'lucide-react';
import { useRef } from 'react';
import { checkNewPassword } from '@/data/auth';
import { l10nTranslate, useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { useLatest } from '@/ui-kit/hooks/useLatest';
import { Icon } from '@/ui-kit/Icon';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { NewPasswordField } from '@/views/auth';
import { type Account, emptyAccount, isComplete, loginNameOf } from '../account/Account';
import { AccountFields } from '../account/AccountFields';
import { useDialCodeDetection, useRegistrationCheck } from '../account/accountHooks';
import { InvitationCodeField } from './InvitationCodeField';
import { TermsCheckbox } from './TermsCheckbox';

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
  /** Called when the account exists already and the user wants to sign in instead. */
  readonly onSignIn: (account: Account) => void;
  readonly onSuggestionsChange: (areVisible: boolean) => void;
}

/** First step of the registration. */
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
  const { isRegistered, check } = useRegistrationCheck(account);
  useDialCodeDetection((countryCode) => {
    if (!account.countryCode) change({ account: { ...account, countryCode } });
  });

  const loginName = loginNameOf(account);
  const latestLoginName = useLatest(loginName);
  const pendingCheck = useRef<{ readonly loginName: string; readonly result: Promise<boolean> }>(
    null,
  );
  async function checkAndOfferSignIn() {
    if (isRegistered) return true;
    const exists = (await check()) === true;
    // Don't offer to sign in with an account that the user has corrected in the meantime.
    if (exists && latestLoginName.current === loginName && (await offerSignIn())) onSignIn(account);
    return exists;
  }
  /**
   * Tapping the button also takes the focus from the field. Both checks share one request and one
   * dialog.
   */
  function checkIsRegistered() {
    if (pendingCheck.current?.loginName === loginName) return pendingCheck.current.result;
    const newCheck = { loginName, result: checkAndOfferSignIn() };
    pendingCheck.current = newCheck;
    return newCheck.result.finally(() => {
      if (pendingCheck.current === newCheck) pendingCheck.current = null;
    });
  }
  const { isBusy, run } = useBusy();
  /** The user may continue after being told that the account exists. The exchange then decides. */
  async function submit() {
    const isStillHere = createStillHereCheck();
    if (!isRegistered && (await checkIsRegistered())) return;
    // The check also returns false if the user has left the page. Don't register them in that case.
    if (isStillHere()) await onSubmit();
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
        reportsWrongFormat
        hasOtherInput={password !== ''}
        problem={isRegistered ? t('authentication_registerAccountExist') : undefined}
        onBlur={checkIsRegistered}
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
      <TermsCheckbox agreed={agreed} onChange={(isAgreed) => change({ agreed: isAgreed })} />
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

/** Tells the user that the account exists already. Returns whether they want to sign in instead. */
const offerSignIn = async (): Promise<boolean> =>
  (await confirm({
    title: l10nTranslate('authentication_accountExistsTitle'),
    message: l10nTranslate('authentication_accountExistsContents'),
    image: <Icon icon={UserRoundCheck} size={60} className="text-accent" />,
    confirmText: l10nTranslate('authentication_login'),
    cancelText: l10nTranslate('authentication_userCancel'),
    buttonLayout: 'horizontal',
  })) === true;
