import { useState } from 'react';
import { Button } from '../Button/Button';
import { EmptyState } from '../EmptyState/EmptyState';
import { ListRow } from '../ListRow/ListRow';
import type { Preview } from '../preview/Preview';
import { RowListSkeleton } from '../Skeleton/RowListSkeleton';
import { LoadState } from './LoadState';

const doNothing = () => {};
const idle = { error: null, refetch: doNothing };
const busyError = Object.assign(new Error(), { msg: '系统繁忙，请稍后再试' });

const rows = (names: readonly string[]) => names.map((name) => <ListRow key={name} title={name} />);

function FailedOnce() {
  const [data, setData] = useState<string[]>();
  return (
    <LoadState of={{ data, error: busyError, refetch: () => setData(['USDT', 'BTC']) }}>
      {rows}
    </LoadState>
  );
}

const preview: Preview = {
  'while loading': (
    <LoadState of={{ ...idle, data: undefined }} loading={<RowListSkeleton rows={2} />}>
      {rows}
    </LoadState>
  ),
  'failed, with a retry button': FailedOnce,
  'without data': (
    <LoadState
      of={{ ...idle, data: [] }}
      empty={
        <EmptyState
          text="您还没有充值地址"
          action={<Button size="small" fit="loose" label="Add one" onClick={doNothing} />}
        />
      }
    >
      {rows}
    </LoadState>
  ),
  'in a card': (
    <LoadState compact of={{ status: 'failed', items: [], refresh: doNothing }}>
      {rows}
    </LoadState>
  ),
  'after a failed refresh': (
    <LoadState of={{ ...idle, data: ['USDT'], error: busyError }}>{rows}</LoadState>
  ),
};

export default preview;
