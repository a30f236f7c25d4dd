import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { LateSpinner } from '@/ui-kit/Spinner/LateSpinner';

/** Until a screen is there. */
export const LoadingPage = () => (
  <PageFrame bar={<NavigationBar />} scroll={false}>
    <LateSpinner />
  </PageFrame>
);
