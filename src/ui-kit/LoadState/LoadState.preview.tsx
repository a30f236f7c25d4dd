import { useState } from 'react';
import { Button } from '../Button/Button';
import { EmptyState } from '../EmptyState/EmptyState';
import { ListRow } from '../ListRow/ListRow';
import type { Preview } from '../preview/Preview';
import { RowListSkeleton } from '../Skeleton/RowListSkeleton';
import { LoadState } from './LoadState';

const act = () => {};
const still = { error: null, refetch: act };
const refused = Object.assign(new Error(), { msg: '系统繁忙，请稍后再试' });

const rows = (names: readonly string[]) => names.map((name) => <ListRow key={name} title={name} />);

function AnotherTry() {
  const [data, setData] = useState<string[]>();
  return (
    <LoadState of={{ data, error: refused, refetch: () => setData(['USDT', 'BTC']) }}>
      {rows}
    </LoadState>
  );
}

const preview: Preview = {
  'on its way': (
    <LoadState of={{ ...still, data: undefined }} loading={<RowListSkeleton rows={2} />}>
      {rows}
    </LoadState>
  ),
  'failed, with another try': AnotherTry,
  'nothing there': (
    <LoadState
      of={{ ...still, data: [] }}
      empty={
        <EmptyState
          text="您还没有充值地址"
          action={<Button size="small" fit="loose" label="Add one" onClick={act} />}
        />
      }
    >
      {rows}
    </LoadState>
  ),
  'in a card': (
    <LoadState compact of={{ status: 'failed', items: [], refresh: act }}>
      {rows}
    </LoadState>
  ),
  'a failed refresh keeps what is there': (
    <LoadState of={{ ...still, data: ['USDT'], error: refused }}>{rows}</LoadState>
  ),
};

export default preview;
