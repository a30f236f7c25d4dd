import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';

export const TrialFunds = () => <EmptyState className="py-12" />;
