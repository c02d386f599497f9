// Registers the elements of the chart library that our charts use. A new type of chart adds its elements here.
import { ArcElement, Chart, DoughnutController, Filler, Legend, LineElement, PointElement, RadarController, RadialLinearScale, Tooltip } from 'chart.js'

Chart.register(ArcElement, DoughnutController, Filler, Legend, LineElement, PointElement, RadarController, RadialLinearScale, Tooltip)
Chart.defaults.font.family = 'Inter, system-ui, sans-serif'
Chart.defaults.font.size = 13
Chart.defaults.color = '#1f2d3d'
Chart.defaults.maintainAspectRatio = false
Chart.defaults.animation = matchMedia('(prefers-reduced-motion: reduce)').matches ? false : { duration: 300 }

export { Chart }
