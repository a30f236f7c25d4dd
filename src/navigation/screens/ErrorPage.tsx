import { CircleAlert } from 'lucide-react';
import { useEffect, useState } from 'react';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { MessagePage } from './MessagePage';

/** Whether the server has another build by now: it may lack scripts that this one hasn't loaded yet. */
async function isReplaced(): Promise<boolean> {
  if (!import.meta.env.PROD) return false;
  const response = await fetch('/', { cache: 'no-cache' });
  return response.ok && !(await response.text()).includes(new URL(import.meta.url).pathname);
}

/** For a screen that failed, or whose script is lost. */
export function ErrorPage({ onRetry }: { readonly onRetry: () => void }) {
  const t = useText();
  const [isOld, setIsOld] = useState(false);
  useEffect(() => void isReplaced().then(setIsOld, () => {}), []);
  return (
    <MessagePage
      icon={CircleAlert}
      title={t('navigation_failedTitle')}
      text={t('navigation_failedText')}
      action={
        <Button
          label={t(isOld ? 'common_reload' : 'navigation_retry')}
          onClick={isOld ? () => location.reload() : onRetry}
        />
      }
    />
  );
}
