import { pushUnlessCurrent } from '@/navigation';
import { usePanel } from '../panel/PanelContext';

/** For guests: out of the panel, to the page that signs them in. */
export function useSignIn() {
  const { close } = usePanel();
  return () => {
    close();
    pushUnlessCurrent('/login');
  };
}
