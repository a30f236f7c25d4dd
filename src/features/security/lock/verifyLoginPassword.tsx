import { type FormEvent, useState } from 'react';
import { canCheckLoginPassword, checkLoginPassword, passwordAttemptsLeft } from '@/session';
import { l10nTranslate, useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { PasswordField } from '@/ui-kit/TextField/PasswordField';

interface LoginPasswordCheckProps {
  /** Called when the password was right, or when no attempts are left. */
  readonly onEnd: (isRight: boolean) => void;
}

function LoginPasswordCheck({ onEnd }: LoginPasswordCheckProps) {
  const t = useText();
  // A loading overlay would take the focus and close the keyboard, which the user needs to correct
  // a typing error.
  const { isBusy, run } = useBusy({ blocksPage: false });
  const [password, setPassword] = useState('');
  const [problem, setProblem] = useState('');

  const check = async () => {
    const isRight = await checkLoginPassword(password);
    const count = passwordAttemptsLeft();
    if (isRight || count === 0) return onEnd(isRight);
    setProblem(`${t('mine_secureLoginPwdError')} ${t('security_attemptsLeft', { count })}`);
  };
  const submit = (event: FormEvent) => {
    event.preventDefault();
    if (password) void run(check);
  };
  return (
    <form onSubmit={submit} className="space-y-5 pt-2 pb-4">
      <PasswordField
        size="extraLarge"
        autoComplete="current-password"
        autoFocus
        label={t('mine_loginPwd')}
        placeholder={t('mine_secureLoginPwd')}
        value={password}
        onChange={(typed) => {
          if (isBusy) return;
          setPassword(typed);
          setProblem('');
        }}
        error={problem}
      />
      <Button type="submit" label={t('mine_submit')} disabled={!password} loading={isBusy} />
    </form>
  );
}

/**
 * Tells the user to sign in again. Either this device has nothing to check the password against, or
 * the user has entered too many wrong passwords.
 */
const showSignInRequired = () =>
  confirm({
    title: l10nTranslate('security_passwordUnknownHere'),
    message: l10nTranslate(
      passwordAttemptsLeft() === 0
        ? 'security_passwordTooOften'
        : 'security_passwordUnknownHereTips',
    ),
    confirmText: l10nTranslate('security_iKnow'),
  });

/**
 * Asks for the login password before settings that only this device stores are changed, such as the
 * app lock. Checks the password without the exchange. Returns whether it was right.
 */
export async function verifyLoginPassword(): Promise<boolean> {
  const isRight =
    canCheckLoginPassword() &&
    (await openSheet<boolean>({
      title: l10nTranslate('mine_safeVerify'),
      content: (close) => <LoginPasswordCheck onEnd={close} />,
    }));
  if (!canCheckLoginPassword()) await showSignInRequired();
  return isRight === true;
}
