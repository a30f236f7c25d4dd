import { useLivePagedList } from '@/data/paging';
import { type SpotFill, spotFillsQuery } from '@/data/spot';
import { RecordList } from '@/views/records';
import { FillCard } from '../orders/FillCard';

const renderFill = (fill: SpotFill) => <FillCard fill={fill} />;

export const Fills = () => (
  <RecordList {...useLivePagedList(spotFillsQuery())} renderItem={renderFill} />
);
