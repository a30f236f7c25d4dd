import type { ScreenProps } from '@/navigation';
import { CopyPage } from '../CopyPage';

/** Records of all ended copies of one lead trader. */
export const HistoryCopyScreen = ({
  uid,
}: ScreenProps<'/futuresCopierHistoryCopyDetailsScreen'>) => (
  <CopyPage uid={uid} isRunning={false} parts={['closed', 'money']} />
);
