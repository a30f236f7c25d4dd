import { CircleAlert } from 'lucide-react';
import { useEffect, useState } from 'react';
import { hasNewerBuild } from '@/platform/hasNewerBuild';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { blockTapsAt } from '@/ui-kit/overlays/blockDoubleTap';
import { MessagePage } from './MessagePage';

/**
 * The reload button appears where "Try again" was. Blocks taps on it at first: a user who is just
 * tapping "Try again" would lose what they have typed on other pages.
 */
const blockFirstTaps = (button: HTMLElement | null) => {
  if (button) blockTapsAt(button);
};

interface ErrorPageProps {
  readonly wasRetried: boolean;
  readonly onRetry: () => void;
}

/**
 * Replaces a screen that has failed or couldn't be loaded. After an update of the app, only a
 * reload can load the screen. The same is true in Firefox if preloading the script has failed.
 */
export function ErrorPage({ wasRetried, onRetry }: ErrorPageProps) {
  const t = useText();
  /**
   * Whether the server has a newer version of the app. Null until it responds: without a
   * connection, a reload wouldn't help.
   */
  const [isOutdated, setIsOutdated] = useState<boolean | null>(null);
  const needsReload = isOutdated !== null && (isOutdated || wasRetried);
  useEffect(() => void hasNewerBuild().then(setIsOutdated, () => {}), []);
  return (
    <MessagePage
      icon={CircleAlert}
      title={t(isOutdated ? 'kit_updatedTitle' : 'navigation_failedTitle')}
      text={t(needsReload ? 'kit_updatedText' : 'navigation_failedText')}
      action={
        <>
          {needsReload && (
            <Button
              ref={blockFirstTaps}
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
