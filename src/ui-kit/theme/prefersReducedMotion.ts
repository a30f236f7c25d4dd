/** For what moves by script; a stylesheet asks for itself. */
export const prefersReducedMotion = () => matchMedia('(prefers-reduced-motion: reduce)').matches;
