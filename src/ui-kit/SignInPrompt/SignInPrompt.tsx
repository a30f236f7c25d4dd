import { useText } from '@/texts';
import { Button } from '../Button/Button';

interface SignInPromptProps {
  /** Instead of "You are not signed in yet". */
  message?: string | undefined;
  /** Without it there is no button. */
  onSignIn?: (() => void) | undefined;
}

/** What a guest sees where a signed-in user has orders, positions or balances. */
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
