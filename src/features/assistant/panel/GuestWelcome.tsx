import { push } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { AssistantMark } from '../AssistantMark';
import { useOpenSignIn } from '../input/useOpenSignIn';
import { usePanel } from './PanelContext';

/** Displayed instead of the chat while the user isn't signed in. */
export function GuestWelcome() {
  const t = useText();
  const panel = usePanel();
  const openSignIn = useOpenSignIn();
  const register = () => {
    panel.close();
    void push('/login', { autoOpenRegister: true });
  };
  return (
    <div className="flex flex-1 flex-col items-center justify-center overflow-y-auto px-4 py-6 text-center">
      <AssistantMark size={100} />
      <h2 className="mt-2 font-bold text-24">TEMBIX AI</h2>
      <p className="mt-1 text-12 text-secondary">{t('ai_emptySessionPrompt')}</p>
      <div className="mt-6 flex w-full max-w-90 gap-3">
        <Button size="medium" kind="tonal" label={t('authentication_login')} onClick={openSignIn} />
        <Button size="medium" label={t('authentication_register')} onClick={register} />
      </div>
    </div>
  );
}
