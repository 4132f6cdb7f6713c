/** Runs beside the pages of the app: lets it open without a connection, and shows pushes while it is closed. */
import './arquivos';
import './avisos';
import './sem-terceiros';
