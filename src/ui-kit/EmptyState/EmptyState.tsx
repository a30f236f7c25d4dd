import { type ReactNode, use } from 'react';
import { useText } from '@/texts';
import { Illustration, type IllustrationName } from '../Illustration/Illustration';
import { OnlineContext } from './OnlineContext';

interface EmptyStateProps {
  /** Defaults to "No data". */
  text?: ReactNode;
  /** Illustration of the UI kit, or a custom picture. */
  picture?: IllustrationName | Exclude<ReactNode, string>;
  /** `Button` that leads to content for the list, such as a deposit or the market. */
  action?: ReactNode;
  /** Whether to use less space, as in a card or a sheet. */
  compact?: boolean;
  /** For the space above and below. */
  className?: string;
}

/** Shown where a list is empty. Without a network connection, says so instead. */
export function EmptyState({
  text,
  picture = 'empty',
  action,
  compact,
  className,
}: EmptyStateProps) {
  const t = useText();
  if (!use(OnlineContext)) {
    return (
      <IllustratedMessage picture="offline" text={t('common_noNetwork')} className={className} />
    );
  }
  return (
    <IllustratedMessage
      picture={picture}
      text={text ?? t('common_noData')}
      action={action}
      compact={compact}
      className={className}
    />
  );
}

interface IllustratedMessageProps {
  /** Illustration of the UI kit, or a custom picture. */
  picture: IllustrationName | Exclude<ReactNode, string>;
  text: ReactNode;
  /** `Button` that helps the user on, such as a retry. */
  action?: ReactNode;
  /** Whether to use less space, as in a card or a sheet. */
  compact?: boolean | undefined;
  className?: string | undefined;
}

/** Picture and text in place of missing content. */
export function IllustratedMessage({
  picture,
  text,
  action,
  compact = false,
  className = 'py-6',
}: IllustratedMessageProps) {
  return (
    <div
      className={`flex flex-col items-center justify-center px-4 text-center text-secondary ${compact ? 'gap-2 text-11' : 'gap-3 font-medium text-12'} ${className}`}
    >
      {typeof picture === 'string' ? (
        <Illustration name={picture as IllustrationName} size={compact ? 40 : 64} />
      ) : (
        picture
      )}
      <p className="wrap-anywhere max-w-full">{text}</p>
      {action}
    </div>
  );
}
