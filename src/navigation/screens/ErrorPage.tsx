import { CircleAlert } from 'lucide-react';
import { useEffect, useState } from 'react';
import { isUpdated } from '@/platform/isUpdated';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { coverPlaceOf } from '@/ui-kit/overlays/coverLastTap';
import { MessagePage } from './MessagePage';

/** It comes where "try again" has been: who is just tapping that keeps what he has typed on other pages. */
const coverAtFirst = (place: HTMLElement | null) => {
  if (place) coverPlaceOf(place);
};

interface ErrorPageProps {
  readonly wasRetried: boolean;
  readonly onRetry: () => void;
}

/**
 * For a screen that failed, or whose script is lost: after an update only a reload may bring it. So it is in
 * Firefox with a script that was lost while it was loaded ahead.
 */
export function ErrorPage({ wasRetried, onRetry }: ErrorPageProps) {
  const t = useText();
  /** Null while the server hasn't answered: without it a reload would bring nothing. */
  const [isOld, setIsOld] = useState<boolean | null>(null);
  const needsReload = isOld !== null && (isOld || wasRetried);
  useEffect(() => void isUpdated().then(setIsOld, () => {}), []);
  return (
    <MessagePage
      icon={CircleAlert}
      title={t(isOld ? 'kit_updatedTitle' : 'navigation_failedTitle')}
      text={t(needsReload ? 'kit_updatedText' : 'navigation_failedText')}
      action={
        <>
          {needsReload && (
            <Button
              ref={coverAtFirst}
              label={t('common_reload')}
              onClick={() => location.reload()}
            />
          )}
          <Button
            label={t('navigation_retry')}
            kind={needsReload ? 'outlined' : 'filled'}
            onClick={onRetry}
          />
        </>
      }
    />
  );
}
