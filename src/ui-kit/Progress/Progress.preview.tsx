import type { Preview } from '../preview/Preview';
import { OrderFillProgress } from './OrderFillProgress';
import { ProgressBar } from './ProgressBar';
import { ScoreRing } from './ScoreRing';

const preview: Preview = {
  bars: (
    <div className="space-y-3">
      <ProgressBar label="30-day volume" value={0.15} />
      <ProgressBar label="Assets" value={1} />
      <ProgressBar label="Score" value={0.8} tone="success" />
      <ProgressBar label="Score" value={0.5} tone="warning" />
      <ProgressBar label="Score" value={0.2} tone="danger" />
      <ProgressBar label="Assets" value={0.6} tone="neutral" className="h-1 w-40" />
    </div>
  ),
  'how much of an order is filled': (
    <div className="flex flex-wrap items-end gap-6">
      <OrderFillProgress side="buy" filled="0" total="0.5" />
      <OrderFillProgress side="buy" filled="0.29" total="1" />
      <OrderFillProgress side="sell" filled="12" total="10" />
      <OrderFillProgress side="sell" filled="3" total="10" label="成交(%)" />
    </div>
  ),
  scores: (
    <div className="flex items-center gap-4">
      <ScoreRing label="Risk" score={82} className="text-danger">
        <b>82</b>
      </ScoreRing>
      <ScoreRing label="Plan" score={35} strokeWidth={5}>
        <b>35</b>
      </ScoreRing>
      <ScoreRing label="Risk" score={0}>
        <b>0</b>
      </ScoreRing>
      <ScoreRing label="Risk" score={130} size={40} className="text-success" />
    </div>
  ),
};

export default preview;
