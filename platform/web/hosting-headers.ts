import type { ServerResponse } from 'node:http';

interface Hosting {
  hosting: { headers: { source?: string; headers: { key: string; value: string }[] }[] };
}

/** Sets what the cloud's hosting adds to every answer, as firebase.json says. A route may have another word on it. */
export function hostingHeaders(settings: string): (response: ServerResponse) => void {
  const { hosting } = JSON.parse(settings) as Hosting;
  const headers = hosting.headers.flatMap(({ source, headers }) => (source === '**' ? headers : []));
  return (response) => headers.forEach(({ key, value }) => response.setHeader(key, value));
}
