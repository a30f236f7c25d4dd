import { type ReactNode, useId, useState } from 'react';

export interface FieldFrameProps {
  /** Shown above the field. If omitted, the placeholder or `aria-label` names the field. */
  label?: string | undefined;
  /** Buttons beside the label, such as paste, scan or address book. */
  actions?: ReactNode;
  /** Error message. Replaces the note. */
  error?: string | undefined;
  /** Hint for filling in the field, such as the balance or a limit. */
  note?: string | undefined;
  /** For margins and position. */
  className?: string | undefined;
}

/** Props that connect an input with its label and message. */
export interface FieldControlProps {
  id: string;
  'aria-invalid': boolean;
  'aria-describedby': string | undefined;
  placeholder?: string;
}

interface Props extends FieldFrameProps {
  /** Shows the number of characters and their limit. */
  counter?: { length: number; limit: number } | undefined;
  children: (control: FieldControlProps) => ReactNode;
}

const counterColour = ({ length, limit }: { length: number; limit: number }) =>
  length > limit ? 'text-danger' : length > 0 ? 'text-primary' : '';

/** Label, message and character counter around every field. */
export function FieldFrame({
  label,
  actions,
  error,
  note,
  counter,
  className = '',
  children,
}: Props) {
  const id = useId();
  const messageId = `${id}-message`;
  return (
    <div className={`min-w-0 ${className}`}>
      {(label || actions) && (
        <div className="mb-1 flex min-h-6 items-center gap-3">
          <label htmlFor={id} className="flex-1 font-medium text-14">
            {label}
          </label>
          {actions}
        </div>
      )}
      {children({
        id,
        'aria-invalid': Boolean(error),
        'aria-describedby': error || note ? messageId : undefined,
      })}
      <div className="flex gap-3">
        <FieldMessage id={messageId} error={error} note={note} />
        {counter && (
          <span
            data-testid="kpTextArea_buildCounter_padding"
            className="pt-1 text-12 text-hint tabular-nums"
          >
            <span className={counterColour(counter)}>{counter.length}</span>/{counter.limit}
          </span>
        )}
      </div>
    </div>
  );
}

interface FieldMessageProps {
  id: string;
  error: string | undefined;
  note: string | undefined;
}

/** Message below a field. Its space opens and closes with an animation. */
function FieldMessage({ id, error, note }: FieldMessageProps) {
  const message = error || note || '';
  // Keeps the last message until its space has closed.
  const [displayedMessage, setDisplayedMessage] = useState(message);
  if (message && message !== displayedMessage) setDisplayedMessage(message);
  return (
    <div
      id={id}
      aria-live={error ? 'polite' : 'off'}
      onTransitionEnd={() => setDisplayedMessage(message)}
      className={`grid flex-1 text-12 transition-all duration-200 ${message ? 'grid-rows-[1fr]' : 'invisible grid-rows-[0fr] opacity-0'} ${error ? 'text-danger' : 'text-secondary'}`}
    >
      <p className="wrap-anywhere min-h-0 overflow-clip [overflow-clip-margin:2px]">
        <span className="block pt-1">
          <bdi>{displayedMessage}</bdi>
        </span>
      </p>
    </div>
  );
}
