/** For animations that run in scripts. Style sheets use the media query directly. */
export const prefersReducedMotion = () => matchMedia('(prefers-reduced-motion: reduce)').matches;
