import { useState } from 'react';

interface FieldMessageProps {
  id: string;
  error: string | undefined;
  note: string | undefined;
}

/** The line below a field: its room opens and closes smoothly. */
export function FieldMessage({ id, error, note }: FieldMessageProps) {
  const message = error || note || '';
  // The last message stays until its room has closed.
  const [shown, setShown] = useState(message);
  if (message && message !== shown) setShown(message);
  return (
    <div
      id={id}
      aria-live={error ? 'polite' : 'off'}
      onTransitionEnd={() => setShown(message)}
      className={`grid flex-1 text-12 transition-all duration-200 ${message ? 'grid-rows-[1fr]' : 'invisible grid-rows-[0fr] opacity-0'} ${error ? 'text-danger' : 'text-secondary'}`}
    >
      <p className="wrap-anywhere min-h-0 overflow-hidden">
        <span className="block pt-1">{shown}</span>
      </p>
    </div>
  );
}
