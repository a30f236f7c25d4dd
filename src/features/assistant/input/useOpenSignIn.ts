import { pushUnlessCurrent } from '@/navigation';
import { usePanel } from '../panel/PanelContext';

/** Returns a function that closes the panel and opens the sign-in page. */
export function useOpenSignIn() {
  const { close } = usePanel();
  return () => {
    close();
    pushUnlessCurrent('/login');
  };
}
