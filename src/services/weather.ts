export { convertLocation, getAdcode, getProjectWeatherInfo, getWeatherInfo } from './api/weather';
