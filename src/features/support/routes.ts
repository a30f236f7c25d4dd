/*
 * Maps the two support paths to functions that import their screens on demand.
 */
import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/personalFeedback': async () => (await import('./screens/SupportScreen')).SupportScreen,
  '/personalFeedbackIssueDetails': async () =>
    (await import('./screens/QuestionScreen')).QuestionScreen,
};
