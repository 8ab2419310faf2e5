import { mergeConfig, type PluginOption } from 'vite'
import common from '../../../vite.config.ts'

/** From the workbench's folder. */
const service = '../../../standins/courseware/coursewareService.ts'

/** The workbench has a courseware service of its own, with the demo courseware in it. */
const coursewareService: PluginOption = {
  name: 'courseware-service',
  async configureServer(server) {
    const { createCoursewareService } = await server.ssrLoadModule(new URL(service, import.meta.url).pathname)
    server.middlewares.use(createCoursewareService().handler)
  },
}

export default mergeConfig(common, { publicDir: '../assets/public', plugins: [coursewareService] })
