/** Where the build is made. The server goes on with the one before, until `put-in-place.ts` replaces it. */
export const APP = 'dist.novo';
