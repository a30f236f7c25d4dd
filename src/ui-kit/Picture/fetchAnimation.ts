import { fetchAnywhere } from '@/platform/fetchAnywhere';

export async function fetchAnimation(source: string, signal: AbortSignal): Promise<Response> {
  const answer = await fetchAnywhere(source, { signal });
  if (!answer.ok) throw new Error(`status ${answer.status}`);
  return answer;
}
