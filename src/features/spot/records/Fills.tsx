import { useLivePagedList } from '@/data/paging';
import { fillList, type SpotFill } from '@/data/spot';
import { RecordList } from '@/views/records';
import { FillCard } from '../orders/FillCard';

const renderFill = (fill: SpotFill) => <FillCard fill={fill} />;

export const Fills = () => <RecordList {...useLivePagedList(fillList())} renderItem={renderFill} />;
