import { Spinner } from './Spinner';

/** In the middle of a page until its screen is there. Most come so fast that it would only flicker. */
export const LateSpinner = () => (
  <div className="grid size-full place-items-center">
    <div className="animate-fade-in [animation-delay:400ms] [animation-fill-mode:both]">
      <Spinner size={28} className="text-tertiary" />
    </div>
  </div>
);
