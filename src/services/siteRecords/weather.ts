import type { Id } from '#/core/ids';
import { query } from '#/transport/query';
import { type RequestOptions, requestJSON } from '#/transport/request';

interface PlaceReply {
  regeocode?: { formatted_address?: string; addressComponent?: { adcode?: string } };
}

interface DayForecast {
  /** As "yyyy-MM-dd". */
  date: string;
  dayweather: string;
  nighttemp: string;
  daytemp: string;
}

interface ProjectWeather {
  weather?: string;
  highestTemperature?: string;
  lowestTemperature?: string;
}

const options: RequestOptions = { silent: true };

/**
 * Converts a satellite position to the coordinates of the map, which differ. Both are longitude and latitude, joined by
 * a comma.
 */
export const convertLocation = ({ location }: { location: string }) =>
  requestJSON<{ locations?: string }>(`/statistic/location/convert?${query({ location })}`, options);

/** The address of a place on the map, and the code of its area. */
export const getAdcode = ({ location }: { location: string }) =>
  requestJSON<PlaceReply>(`/statistic/location/regeo?${query({ location })}`, options);

export const getWeatherInfo = ({ adcode }: { adcode: string }) =>
  requestJSON<{ forecasts?: { casts?: DayForecast[] }[] }>(`/statistic/weather?${query({ adcode })}`, options);

/** Today's weather at the site of the project. */
export const getProjectWeatherInfo = ({ projectId }: { projectId: Id }) =>
  requestJSON<ProjectWeather>(`/construction-log/${projectId}/weather`, options);
