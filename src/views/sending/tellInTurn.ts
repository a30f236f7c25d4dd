import { showAtOnce, showInTurn } from '@/navigation';
import { currentSession } from '@/session';

/**
 * For a dialog that says what came of a request. Who still waits for that sees it at once, also on a page
 * over which nothing else may pop up, unless he types; who has gone on, in its turn. If somebody else has
 * signed in by then, he never sees it.
 */
export async function tellInTurn(show: () => Promise<unknown>, { isHere = false } = {}) {
  const { ended } = currentSession();
  const turn = isHere ? showAtOnce : showInTurn;
  await turn(async () => ended?.aborted || show());
}
