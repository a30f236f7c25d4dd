import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { DelayedSpinner } from '@/ui-kit/Spinner/DelayedSpinner';

export const LoadingPage = () => (
  <PageFrame bar={<NavigationBar />} scroll={false}>
    <DelayedSpinner />
  </PageFrame>
);
