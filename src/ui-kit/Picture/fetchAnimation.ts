import { fetchCrossOrigin } from '@/platform/fetchCrossOrigin';

export async function fetchAnimation(source: string, signal: AbortSignal): Promise<Response> {
  const answer = await fetchCrossOrigin(source, { signal });
  if (!answer.ok) throw new Error(`The server responded with status ${answer.status}`);
  return answer;
}
