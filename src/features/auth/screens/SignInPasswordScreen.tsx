/*
 * Second step of signing in: asks for the password of the account that the sign-in page stored in
 * `signInForm`. The account is read from that shared store, not from route parameters, so the page
 * can't work without it and goes back to '/login' if it is incomplete. A failed attempt puts its
 * message in `problem`, which shows under the field and moves the focus there. A successful one
 * ends in `finishSignIn`.
 */
import { useEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import { popBackTo, push, pushUnlessCurrent } from '@/navigation';
import { signInForm } from '@/session';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { PasswordField } from '@/ui-kit/TextField/PasswordField';
import { isComplete } from '../account/Account';
import { FormPage, PageTitle } from '../frame/FormPage';
import { SignInHeader } from '../frame/SignInHeader';
import { finishSignIn } from '../signIn/finishSignIn';
import { signInWithPassword } from '../signIn/signInWithPassword';

export function SignInPasswordScreen() {
  const t = useText();
  const account = useStore(signInForm);
  const [password, setPassword] = useState('');
  const [problem, setProblem] = useState('');
  const { isBusy, run } = useBusy();

  const hasAccount = isComplete(account);
  // Runs on opening, and again if the stored account changes between complete and incomplete.
  useEffect(() => {
    // A reload clears the typed account, so it must be entered again.
    if (hasAccount) return;
    // Going back comes first, so that an existing sign-in page is reused. The push then covers the
    // case that there was none below, such as after opening this page directly.
    popBackTo('/login');
    pushUnlessCurrent('/login');
  }, [hasAccount]);

  const form = useRef<HTMLFormElement>(null);
  useEffect(() => {
    // The tapped button had the focus, and lost it while the page was locked.
    if (problem) form.current?.querySelector<HTMLElement>('[name=password]')?.focus();
  }, [problem]);

  async function signIn() {
    // Besides hiding the old message, this makes the same message count as a change when it comes
    // back. Otherwise a second attempt with an equal error would leave `problem` as it was, and
    // the effect above wouldn't focus the field again.
    setProblem('');
    // `signInWithPassword` reports what went wrong through `setProblem` and returns a falsy value
    // if the user isn't signed in.
    if (await signInWithPassword(account, password, setProblem)) finishSignIn();
  }

  // Takes the account along, so that the user needn't type it again. `accountType` also names the
  // field that holds the login name: for 'email' the prefilled value is `account.email`.
  const openPasswordReset = () =>
    push('/resetPassword', {
      prefillAccount: account[account.accountType],
      accountType: account.accountType,
      countryCode: account.countryCode,
    });

  return (
    <FormPage>
      <SignInHeader />
      <PageTitle title={t('authentication_enterYourPassword')} />
      <form
        ref={form}
        onSubmit={(event) => {
          // Without this the browser would submit the form itself and reload the page, which loses
          // the typed account.
          event.preventDefault();
          void run(signIn);
        }}
      >
        {/* Password managers look for the user name that belongs to the password. */}
        <input
          type="text"
          name="username"
          autoComplete="username"
          value={account[account.accountType]}
          readOnly
          hidden
        />
        <PasswordField
          size="extraLarge"
          name="password"
          autoComplete="current-password"
          label={t('authentication_loginPwd')}
          placeholder={t('authentication_inputPwd')}
          value={password}
          onChange={(typed) => {
            // Editing the password clears the message, which was about the one submitted before.
            setPassword(typed);
            setProblem('');
          }}
          error={problem}
          autoFocus
        />
        <div className="flex justify-end">
          <button
            type="button"
            onClick={openPasswordReset}
            className="touch-target relative py-2 text-14 text-accent"
          >
            {t('authentication_forgotPassword')}
          </button>
        </div>
        <Button
          type="submit"
          label={t('authentication_login')}
          disabled={password === ''}
          loading={isBusy}
          className="mt-4"
        />
      </form>
    </FormPage>
  );
}
