import { onlineManager } from '@tanstack/react-query';
import { useEffect, useState } from 'react';

/**
 * The first source that hasn't failed, and how to tell that it has. A new network is a new chance,
 * and so is an exchange that is back.
 */
export function useFirstThatWorks(
  sources: readonly (string | undefined)[],
): [source: string | undefined, onFail: () => void] {
  const [failed, setFailed] = useState<readonly string[]>([]);
  useEffect(() => {
    if (failed.length === 0) return;
    const retry = () => setFailed([]);
    const stopWatching = onlineManager.subscribe((isOnline) => isOnline && retry());
    window.addEventListener('online', retry);
    return () => {
      stopWatching();
      window.removeEventListener('online', retry);
    };
  }, [failed]);
  const source = sources.find((one) => one && !failed.includes(one));
  return [source, () => source && setFailed([...failed, source])];
}
