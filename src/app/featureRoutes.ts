import type { FeatureRoutes } from '@/navigation';

/** The screens of all features: each adds the `routes` that it exports. */
export const featureRoutes: readonly FeatureRoutes[] = [];
