import { Activity } from 'react';
import { useStore } from 'zustand';
import { floatingElement } from './floatingElement';

export function FloatingLayer() {
  const { element, hidden } = useStore(floatingElement);
  return (
    <Activity mode={hidden ? 'hidden' : 'visible'}>
      <div className="pointer-events-none fixed inset-0 *:pointer-events-auto empty:hidden">
        {element}
      </div>
    </Activity>
  );
}
