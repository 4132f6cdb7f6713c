/** The name of the cloud project. The database client takes only documents that carry it, wherever they are stored. */
export const projeto = 'quelvani';
