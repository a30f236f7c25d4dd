import { CircleAlert, SearchX } from 'lucide-react';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { MessagePage } from './MessagePage';

/** For a location that names no page, and, with `onRetry`, for a screen that failed. */
export function ErrorPage({ onRetry }: { readonly onRetry?: () => void }) {
  const t = useText();
  if (!onRetry) {
    return (
      <MessagePage
        icon={SearchX}
        title={t('navigation_notFoundTitle')}
        text={t('navigation_notFoundText')}
      />
    );
  }
  return (
    <MessagePage
      icon={CircleAlert}
      title={t('navigation_failedTitle')}
      text={t('navigation_failedText')}
      action={<Button label={t('navigation_retry')} onClick={onRetry} />}
    />
  );
}
