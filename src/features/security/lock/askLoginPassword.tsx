/*
 * Asks for the login password in a sheet and resolves to whether it was right. The form reports
 * only success, through a callback that closes the sheet with `true`; a wrong password keeps it
 * open for another try. Where the password can't be checked, a dialog says so and the answer is
 * `false`.
 */
import { type FormEvent, useState } from 'react';
import { canCheckLoginPassword, checkLoginPassword } from '@/session';
import { l10nTranslate, useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { PasswordField } from '@/ui-kit/TextField/PasswordField';

function LoginPasswordCheck({ onPassed }: { readonly onPassed: () => void }) {
  const t = useText();
  const { isBusy, run } = useBusy();
  const [password, setPassword] = useState('');
  const [isWrong, setWrong] = useState(false);

  const check = async () => {
    if (await checkLoginPassword(password)) onPassed();
    else setWrong(true);
  };
  const submit = (event: FormEvent) => {
    event.preventDefault();
    // The button is disabled while the field is empty, and this keeps an empty password from being
    // checked in any case.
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
          setPassword(typed);
          // The error belongs to the password that was checked, so it goes as soon as the text
          // changes.
          setWrong(false);
        }}
        error={isWrong ? t('mine_secureLoginPwdError') : undefined}
      />
      <Button type="submit" label={t('mine_submit')} disabled={!password} loading={isBusy} />
    </form>
  );
}

/** Guards what only this device knows. Answers whether the password was right. */
export async function askLoginPassword(): Promise<boolean> {
  if (!canCheckLoginPassword()) {
    await confirm({
      title: l10nTranslate('security_passwordUnknownHere'),
      message: l10nTranslate('security_passwordUnknownHereTips'),
      confirmText: l10nTranslate('security_iKnow'),
    });
    return false;
  }
  const passed = await openSheet<true>({
    title: l10nTranslate('mine_safeVerify'),
    content: (close) => <LoginPasswordCheck onPassed={() => close(true)} />,
  });
  // A sheet that closes in another way doesn't deliver `true`, and must not count as a pass.
  return passed === true;
}
