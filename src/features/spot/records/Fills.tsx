import { usePagedList } from '@/data/paging';
import { fillList, type SpotFill } from '@/data/spotOrders';
import { FillCard } from '../orders/FillCard';
import { RecordList } from './RecordList';

const renderFill = (fill: SpotFill) => <FillCard fill={fill} />;

export const Fills = () => <RecordList {...usePagedList(fillList())} renderItem={renderFill} />;
