import type { PageArguments } from '@/navigation';
import { CopyPage } from '../CopyPage';

/** What ended copies of a lead trader have done. */
export const HistoryCopyScreen = ({
  uid,
}: PageArguments<'/futuresCopierHistoryCopyDetailsScreen'>) => (
  <CopyPage uid={uid} isRunning={false} parts={['closed', 'money']} />
);
