import { type ReactNode, use } from 'react';
import { useText } from '@/texts';
import { Illustration, type IllustrationName } from '../Illustration/Illustration';
import { OnlineContext } from './OnlineContext';

interface EmptyStateProps {
  /** Instead of "No data". */
  text?: ReactNode;
  /** Instead of the empty tray: another of the kit's drawings, or a picture of one's own. */
  picture?: IllustrationName | Exclude<ReactNode, string>;
  /** What fills the list: a `Button` that leads to a deposit, to the market … */
  action?: ReactNode;
  /** For a small place, such as a card or a sheet. */
  compact?: boolean;
  /** For the space above and below it. */
  className?: string;
}

/** Where a list has nothing to show. Without a network it says that instead. */
export function EmptyState({
  text,
  picture = 'empty',
  action,
  compact,
  className,
}: EmptyStateProps) {
  const t = useText();
  if (!use(OnlineContext)) {
    return <StateView picture="offline" text={t('common_noNetwork')} className={className} />;
  }
  return (
    <StateView
      picture={picture}
      text={text ?? t('common_noData')}
      action={action}
      compact={compact}
      className={className}
    />
  );
}

interface StateViewProps {
  /** One of the kit's drawings, or a picture of one's own. */
  picture: IllustrationName | Exclude<ReactNode, string>;
  text: ReactNode;
  /** What can be done about it: a `Button`. */
  action?: ReactNode;
  /** For a small place, such as a card or a sheet. */
  compact?: boolean | undefined;
  className?: string | undefined;
}

/** A picture and a line of text where content would be. */
export function StateView({
  picture,
  text,
  action,
  compact = false,
  className = 'py-6',
}: StateViewProps) {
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
