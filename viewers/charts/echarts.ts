import { BarChart, LineChart, PieChart } from 'echarts/charts';
import { AriaComponent, GridComponent, LegendComponent, TooltipComponent } from 'echarts/components';
import { type ECharts, init, registerLocale, use } from 'echarts/core';
import spanish from 'echarts/i18n/langES-obj.js';
import { CanvasRenderer } from 'echarts/renderers';

use([AriaComponent, BarChart, CanvasRenderer, GridComponent, LegendComponent, LineChart, PieChart, TooltipComponent]);

// The library already contains Chinese and English.
registerLocale('ES', spanish);

/** Creates a chart that always has the size of its element. */
export function drawIn(element: HTMLElement): ECharts {
  const chart = init(element, undefined, { locale: document.documentElement.lang.slice(0, 2).toUpperCase() });
  new ResizeObserver(() => element.clientWidth && chart.resize()).observe(element);
  return chart;
}
