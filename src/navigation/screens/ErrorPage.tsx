import { CircleAlert } from 'lucide-react';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { MessagePage } from './MessagePage';

/** For a screen that failed, or whose script is lost. */
export function ErrorPage({ onRetry }: { readonly onRetry: () => void }) {
  const t = useText();
  return (
    <MessagePage
      icon={CircleAlert}
      title={t('navigation_failedTitle')}
      text={t('navigation_failedText')}
      action={<Button label={t('navigation_retry')} onClick={onRetry} />}
    />
  );
}
