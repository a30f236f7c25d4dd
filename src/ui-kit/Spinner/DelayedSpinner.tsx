import { Spinner } from './Spinner';

/**
 * Spinner for a page that is loading. Appears after 400 ms: most pages load faster, and the spinner
 * would only flicker.
 */
export const DelayedSpinner = () => (
  <div className="grid size-full place-items-center">
    <div className="animate-fade-in [animation-delay:400ms] [animation-fill-mode:both]">
      <Spinner size={28} className="text-tertiary" />
    </div>
  </div>
);
