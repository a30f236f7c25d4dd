import type { ReactNode } from 'react';

const CORNERS = [
  'top-0 left-0',
  'top-0 right-0 rotate-90',
  'right-0 bottom-0 rotate-180',
  'bottom-0 left-0 -rotate-90',
];

/** Four marks around a code that wants to be scanned. */
export function QrFrame({ children }: { children: ReactNode }) {
  return (
    <div className="relative inline-block p-2.5">
      {CORNERS.map((place) => (
        <svg
          key={place}
          aria-hidden="true"
          viewBox="0 0 20 20"
          fill="none"
          stroke="currentColor"
          strokeWidth={2}
          strokeLinecap="round"
          className={`absolute size-5 text-tertiary ${place}`}
        >
          <path d="M19 1H6.5Q1 1 1 6.5V19" />
        </svg>
      ))}
      {children}
    </div>
  );
}
