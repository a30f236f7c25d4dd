/*
 * Samples of `ChoiceButton` in a row of networks, with and without a border.
 */
import { useState } from 'react';
import type { Preview } from '../preview/Preview';
import { ChoiceButton } from './ChoiceButton';

const NETWORKS = ['TRC20', 'ERC20', 'BEP20'];

/**
 * Each row keeps its own selection. `className` adds only the border, as the rest of the shape is
 * the same in both samples.
 */
function Networks({ className }: { className: string }) {
  const [selected, choose] = useState('ERC20');
  return (
    <div className="flex gap-3">
      {NETWORKS.map((network) => (
        <ChoiceButton
          key={network}
          selected={network === selected}
          onClick={() => choose(network)}
          className={`h-11 flex-1 rounded-[10px] text-14 ${className}`}
        >
          {network}
        </ChoiceButton>
      ))}
    </div>
  );
}

const preview: Preview = {
  'with a border': <Networks className="border" />,
  'without a border': <Networks className="" />,
};

export default preview;
