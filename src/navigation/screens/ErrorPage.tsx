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

/** For a screen that failed, or whose script is lost: after an update only a reload may bring it. */
export function ErrorPage({ onRetry }: { readonly onRetry: () => void }) {
  const t = useText();
  const [isOld, setIsOld] = useState(false);
  useEffect(() => void isUpdated().then(setIsOld, () => {}), []);
  return (
    <MessagePage
      icon={CircleAlert}
      title={t(isOld ? 'kit_updatedTitle' : 'navigation_failedTitle')}
      text={t(isOld ? 'kit_updatedText' : 'navigation_failedText')}
      action={
        <>
          {isOld && (
            <Button
              ref={coverAtFirst}
              label={t('common_reload')}
              onClick={() => location.reload()}
            />
          )}
          <Button
            label={t('navigation_retry')}
            kind={isOld ? 'outlined' : 'filled'}
            onClick={onRetry}
          />
        </>
      }
    />
  );
}
