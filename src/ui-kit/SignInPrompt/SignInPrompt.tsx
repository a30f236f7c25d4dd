import { useText } from '@/texts';
import { Button } from '../Button/Button';

interface SignInPromptProps {
  /** By default "You’re not signed in yet". */
  message?: string | undefined;
  /** Without it, there is no button. */
  onSignIn?: (() => void) | undefined;
}

/** Displayed in place of orders, positions or balances to users who aren't signed in. */
export function SignInPrompt({ message, onSignIn }: SignInPromptProps) {
  const t = useText();
  return (
    <div className="flex flex-col items-center px-4 py-6 text-center">
      <p className="text-14 text-secondary">{message || t('trade_emptyLoginRegisterTips')}</p>
      {onSignIn && (
        <Button
          size="medium"
          label={t('trade_loginRegister')}
          onClick={onSignIn}
          className="mt-3 max-w-48"
        />
      )}
    </div>
  );
}
