import { useEffect } from 'react';
import { flag } from '@/lib/read';
import { queueIntroduction } from '@/navigation';
import { storedSetting } from '@/platform/storage';
import { useUser } from '@/session';
import { RichText, useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { AssistantMark } from '../AssistantMark';

/**
 * True until the user has confirmed the greeting. The storage key is an old name and has nothing to
 * do with the first launch.
 */
const isGreetingDue = storedSetting('kIsFirstLaunch', flag, true, { of: 'user' });

const GREETING_DELAY_MS = 500;

/** Introduces the assistant when the user opens the futures page, until they confirm it. */
export function useFuturesGreeting(isOnFutures: boolean) {
  useEffect(() => {
    if (!isOnFutures || !isGreetingDue.get()) return;
    let isCancelled = false;
    const greet = async () => {
      if (isCancelled || !isGreetingDue.get()) return;
      const isConfirmed = await openSheet<boolean>({
        label: 'Tembix AI',
        content: (close) => <Greeting onClose={() => close(true)} />,
      });
      if (isConfirmed) isGreetingDue.set(false);
    };
    const timer = setTimeout(() => void queueIntroduction(greet), GREETING_DELAY_MS);
    return () => {
      isCancelled = true;
      clearTimeout(timer);
    };
  }, [isOnFutures]);
}

function Greeting({ onClose }: { onClose: () => void }) {
  const t = useText();
  const name = useUser()?.nickName || t('trade_aiUser');
  return (
    <div className="flex flex-col items-center gap-3 pt-2 text-center">
      <AssistantMark size={140} />
      <h2 className="font-bold text-16">
        <RichText of="ai_greeting" values={{ name: <bdi>{name}</bdi> }} />{' '}
        <span aria-hidden>👋</span>
      </h2>
      <p className="font-medium text-12">{t('trade_aiHelloDesc')}</p>
      <Button label={t('trade_iKnow')} onClick={onClose} className="mt-3 max-w-100" />
    </div>
  );
}
