import { Injectable } from '@angular/core';
import { Timestamp } from 'firebase/firestore';
import { urlApi } from '../ambiente';
import { Http } from '../data/http';
import { relatarAoBugsnag } from '../reporting/crash-reporters';
import { dataLegivel, somarDias, somarMeses } from './calendario';
import { diaEm, fimDoDia, horaEm, momentoDe } from './fuso';

type LimiteDoDia = 'inicio' | 'termino';

/** The business's clock, and dates in the forms that documents and screens use. Days and times are the business's. */
@Injectable({ providedIn: 'root' })
export class TimeService {
  constructor(private readonly http: Http) {}

  /** This moment by the back end's clock. Never fails: the device's clock stands in. */
  getDate(timezone = 'America/Sao_Paulo'): Promise<Date> {
    // The back end knows a zone by both spellings.
    return this.perguntarAoServidor(timezone.replace('/', '%2F'));
  }

  async getTimestamp(timezone = 'America/Sao_Paulo'): Promise<Timestamp> {
    return this.convertToTimestamp(await this.perguntarAoServidor(timezone));
  }

  convertToTimestamp(data: Date): Timestamp {
    return Timestamp.fromDate(data);
  }

  /** The start or end of the day on which the moment lies. */
  convertToTimestampCustom(data: Date, limite: LimiteDoDia): Timestamp {
    return this.convertToTimestamp(noLimiteDoDia(diaEm(data), limite));
  }

  /** "08:30" or "08:30:15" on the day of `base`; undefined for a text that is no time. */
  timeToDate(texto: string, base = new Date()): Date | undefined {
    const [horas, minutos, segundos] = texto.split(':').map((parte) => Number.parseInt(parte));
    if (!texto.trim() || minutos === undefined) return undefined;
    if (Number.isNaN(horas! + minutos)) return new Date(Number.NaN);
    const data = momentoDe(diaEm(base), `${horas}:${minutos}:${segundos || 0}`);
    return new Date(data.getTime() + base.getMilliseconds());
  }

  /** A readable time of today. */
  timeToTimestamp(texto: string): Timestamp {
    return this.convertToTimestamp(this.timeToDate(texto)!);
  }

  /** Seconds from now to that time today; negative when it has passed. */
  timeToSeconds(texto: string): number {
    const data = this.timeToDate(texto);
    return data ? (data.getTime() - Date.now()) / 1000 : Number.NaN;
  }

  timeToMinutes(texto: string): number {
    return this.timeToSeconds(texto) / 60;
  }

  /** Start or end of the day written as "DD/MM/YYYY" or "YYYY-MM-DD"; undefined for any other text. */
  formatToTimestamp(texto: string, limite: LimiteDoDia): Timestamp | undefined {
    const iso = texto.replace(/^(\d{2})\/(\d{2})\/(\d{4})$/, '$3-$2-$1');
    if (!/^\d{4}-\d{2}-\d{2}$/.test(iso)) return undefined;
    const [ano, mes, dia] = iso.split('-').map(Number);
    if (!ano || !mes || !dia) return undefined;
    // A day that does not exist, such as 31 February, is one of the next month.
    const primeiro = somarMeses(`${iso.slice(0, 4)}-01-01`, mes - 1);
    return Timestamp.fromDate(noLimiteDoDia(somarDias(primeiro, dia - 1), limite));
  }

  /** "01/02/2024", or "2024-02-01"; with its time, "01/02/2024 23:59:59". */
  timestampToFormatted(timestamp: Timestamp | null | undefined, comHora = false, iso = false): string | undefined {
    if (!timestamp) return undefined;
    const data = new Date(timestamp.seconds * 1000);
    const dia = iso ? diaEm(data) : dataLegivel(diaEm(data));
    // Seconds are the same in every time zone.
    return comHora ? `${dia} ${horaEm(data)}:${data.toISOString().slice(17, 19)}` : dia;
  }

  /** Goes back some months, or else some days, to the start or end of that day. */
  definirData(data: Date, dias = 0, meses = 0, noFim = false): Date {
    const dia = meses ? somarMeses(diaEm(data), -meses) : somarDias(diaEm(data), -dias);
    return noLimiteDoDia(dia, noFim ? 'termino' : 'inicio');
  }

  private async perguntarAoServidor(timezone: string): Promise<Date> {
    try {
      const texto = await this.http.texto(`${urlApi}/dateTimezone?timezone=${timezone}`);
      const data = new Date(texto);
      if (Number.isNaN(data.getTime())) throw new Error(`O servidor respondeu com uma data ilegível: ${texto}`);
      return data;
    } catch (erro) {
      relatarAoBugsnag(erro);
      return new Date();
    }
  }
}

function noLimiteDoDia(dia: string, limite: LimiteDoDia): Date {
  return limite === 'termino' ? fimDoDia(dia) : momentoDe(dia);
}
