import type { SandboxFeature } from './Feature';

/** The one list that joins the features of the exchange. */
export const features: readonly SandboxFeature[] = [];
