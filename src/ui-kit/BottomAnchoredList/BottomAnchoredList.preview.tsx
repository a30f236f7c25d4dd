import { useState } from 'react';
import { Button } from '../Button/Button';
import type { Preview } from '../preview/Preview';
import { BottomAnchoredList } from './BottomAnchoredList';

function Chat() {
  const [count, setCount] = useState(30);
  const items = Array.from({ length: count }, (_, index) => `Message ${index + 1}`);
  return (
    <div className="flex h-80 flex-col gap-2">
      <div className="min-h-0 flex-1">
        <BottomAnchoredList
          items={items}
          idOf={(item) => item}
          rowHeight={40}
          gap={8}
          toEndLabel="To the end"
          renderItem={(item) => <p className="rounded-lg bg-fill p-3">{item}</p>}
        />
      </div>
      <Button label="One more" onClick={() => setCount(count + 1)} />
    </div>
  );
}

const preview: Preview = { chat: <Chat /> };

export default preview;
