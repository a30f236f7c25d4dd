import { useState } from 'react';

/** A title that changes while the page is open fades from the old text to the new one. */
export function FadingTitle({ text }: { readonly text: string }) {
  const [shown, setShown] = useState({ text, last: '' });
  if (shown.text !== text) setShown({ text, last: shown.text });
  const { last } = shown;
  return (
    <h1 className="grid min-w-0 text-center font-bold text-18 *:col-start-1 *:row-start-1 *:truncate">
      <span key={text} className={last && 'animate-fade-in'} data-testid="kpNavigationBar_title">
        {text}
      </span>
      {last && (
        <span
          key={last}
          aria-hidden="true"
          className="animate-fade-out"
          onAnimationEnd={() => setShown({ text, last: '' })}
        >
          {last}
        </span>
      )}
    </h1>
  );
}
