import { use } from 'react';
import { useText } from '@/texts';
import { Button } from '../Button/Button';
import { OnlineContext } from './OnlineContext';
import { StateView } from './StateView';

interface FailedStateProps {
  /** What the exchange said; without it, that loading has failed. */
  message?: string | undefined;
  onRetry: () => unknown;
  /** For a small place, such as a card or a sheet. */
  compact?: boolean;
  /** For the space above and below it. */
  className?: string;
}

/** Where content could not be loaded, and how to try again. */
export function FailedState({ message, onRetry, compact, className }: FailedStateProps) {
  const t = useText();
  const online = use(OnlineContext);
  const text = online ? message || t('common_loadError') : t('common_noNetwork');
  return (
    <StateView
      picture={online ? 'failed' : 'offline'}
      text={text}
      compact={compact}
      className={className}
      action={
        <Button
          kind="tonal"
          size="small"
          fit="loose"
          label={t('common_reload')}
          onClick={() => void onRetry()}
        />
      }
    />
  );
}
